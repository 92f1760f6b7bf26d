#pragma once

#include <filesystem>
#include <span>
#include <string>

#include "engine/render/Assets.h"
#include "engine/render/Revision.h"

namespace engine {

/// A picture in memory, row by row from the top. The graphics device fetches it when it is first drawn, and again
/// after every change.
class Texture {
public:
    enum class Format {
        Rgba,  ///< four bytes a pixel: sRGB, and alpha that is not multiplied in
        /// One byte a pixel: 128 on a shape's outline, 16 more for each texel inside. Addressed in texels, so it can
        /// grow.
        DistanceField,
    };

    /// All bytes are 0.
    Texture(int width, int height, Format format = Format::Rgba);

    /// The PNG or JPEG at this path below content/, read once. Throws a `ContentError`.
    static TexturePtr Get(const std::string& path);
    /// None when the bytes are no PNG or JPEG.
    static TexturePtr Decode(std::string_view bytes);

    int Width() const { return width; }
    int Height() const { return height; }
    bool IsDistanceField() const { return format == Format::DistanceField; }
    int BytesPerPixel() const { return IsDistanceField() ? 1 : 4; }

    std::span<const std::uint8_t> Bytes() const { return bytes; }
    /// Counts as a change: ask anew for each edit.
    std::span<std::uint8_t> EditBytes();
    Color Pixel(int x, int y) const;
    void SetPixel(int x, int y, Color colour);
    /// Keeps the pixels where they are, counted from the upper left corner.
    void Resize(int newWidth, int newHeight);

    std::string EncodePng() const;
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
    engine::Revision revision;
};

}  // namespace engine
