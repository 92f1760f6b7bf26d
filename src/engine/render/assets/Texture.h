#pragma once

#include <filesystem>
#include <optional>
#include <span>
#include <string>

#include "engine/render/Revision.h"
#include "engine/render/assets/Assets.h"
#include "engine/render/assets/TextureCensus.h"

namespace engine {

class Bundle;
struct PictureFile;

/// A picture in memory, row by row from the top. The graphics device fetches it when it is first drawn, and again
/// after every change. A worker may make and change one that is not being drawn yet.
class Texture {
public:
    using Format = TextureFormat;

    struct Rows {
        int First = 0, Count = 0;
    };

    /// The graphics device's limit, in pixels; until one is open, a cautious guess. Larger pictures are drawn from a
    /// smaller level.
    static inline int LongestSide = 2048;

    /// All bytes are 0.
    Texture(int width, int height, Format format = Format::Rgba);
    explicit Texture(PictureFile picture);

    /// The PNG or JPEG at this path below content/, kept for as long as anybody holds it. Throws a `ContentError`.
    static TexturePtr Get(const std::string& path);
    /// Spares `Get` the decoding of a picture, while the result is held.
    static TexturePtr Enter(Bundle& bundle, const std::string& path, PictureFile picture);
    /// None when the bytes are no PNG or JPEG, or one that is too large.
    static TexturePtr Decode(std::string_view bytes);

    /// The PNG or JPEG anywhere on the machine, read anew; none when it is missing or no picture.
    static TexturePtr Load(const std::filesystem::path& file);

    /// A copy with one byte a pixel.
    TexturePtr Grey() const;
    /// A copy in which each four pixels have become one.
    TexturePtr Halved() const;
    /// A copy of a part, counted from the upper left corner. Throws when it reaches outside.
    Texture Cropped(int x, int y, int partWidth, int partHeight) const;
    /// For what was drawn over a clear background, where alpha is multiplied in. Light that was only added to it gets
    /// as much alpha as it needs to show.
    void DivideByAlpha();
    /// Makes its smaller levels ahead, which the frame that first draws it would otherwise have to. A change drops
    /// them.
    void PrepareLevels();
    /// Half its size; none unless the levels are prepared.
    const TexturePtr& NextLevel() const { return nextLevel; }

    /// For the `TextureCensus`.
    void SetName(std::string name) const { inCensus.SetName(std::move(name)); }

    int Width() const { return width; }
    int Height() const { return height; }
    bool IsDistanceField() const { return format == Format::DistanceField; }
    int BytesPerPixel() const { return format == Format::Rgba ? 4 : 1; }

    std::span<const std::uint8_t> Bytes() const { return bytes; }
    /// Counts as a change: ask anew for each edit.
    std::span<std::uint8_t> EditBytes();
    /// The same for these rows only, so that the device need not fetch the others of a distance field again.
    std::span<std::uint8_t> EditRows(Rows rows);
    /// What has changed since the revision of that number; none when it may be all, or the size.
    std::optional<Rows> RowsChangedSince(std::uint64_t number) const;
    Color Pixel(int x, int y) const;
    void SetPixel(int x, int y, Color colour);
    /// Keeps the pixels where they are, counted from the upper left corner.
    void Resize(int newWidth, int newHeight);

    std::string EncodePng(bool withAlpha = true) const;
    std::string EncodeJpeg(int quality = 90) const;
    /// Throws when the file cannot be written.
    void SavePng(const std::filesystem::path& file) const;

    const engine::Revision& Revision() const { return revision; }

private:
    std::size_t OffsetOf(int x, int y) const;

    int width;
    int height;
    Format format;
    std::vector<std::uint8_t> bytes;
    TextureCensus::Entry inCensus{width, height, format, bytes.size()};
    engine::Revision revision;
    TexturePtr nextLevel;
    std::uint64_t beforeRowEdits = 0;     ///< the revision's number when only rows began to be edited
    std::vector<std::uint64_t> rowEdits;  ///< that of each row's last edit since
};

}  // namespace engine
