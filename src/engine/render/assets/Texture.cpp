/*
 * Holds pictures as rows of bytes and takes them from a bundle or the disk, through copies and
 * edits, to PNG or JPEG. Pictures from a bundle are shared: its cache keeps weak pointers, so a
 * path is decoded again only once nobody holds its texture. Edits in place go through `EditBytes`
 * or `EditRows`, which advance the revision and drop the smaller levels, so stale copies can be
 * told by number. `OffsetOf` is the bounds check that the pixel and row methods lean on.
 */
#include "engine/render/assets/Texture.h"

#include <fmt/format.h>
#include <png.h>
#include <stb_image_write.h>

#include <algorithm>
#include <fstream>

#include "engine/data/Bundle.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"
#include "engine/formats/PictureFile.h"

namespace engine {
namespace {

// stb hands over the JPEG in pieces, with the string as its untyped first argument.
void AppendTo(void* text, void* bytes, int count) {
    static_cast<std::string*>(text)->append(static_cast<const char*>(bytes), count);
}

// The constant exists so that its initialisation registers the check before `main`. Each texture
// is let go again as soon as `Get` has returned it.
const bool CHECKS_TEXTURE = ContentCheck::RegisterForBundles([](ContentCheck& check) {
    for (const char* folder : {"models", "textures"})
        for (const std::string& file : Bundle::Current().List(folder, ".png")) check.Try([&] { Texture::Get(file); });
});

}  // namespace

// The cast makes the product a `size_t`: 40000 x 40000 x 4 would overflow an `int`.
// `BytesPerPixel` may be called here because `format` is declared before `bytes`.
Texture::Texture(int width, int height, Format format)
    : width(width), height(height), format(format), bytes(static_cast<std::size_t>(width) * height * BytesPerPixel()) {}

Texture::Texture(PictureFile picture)
    : width(picture.Width), height(picture.Height), format(Format::Rgba), bytes(std::move(picture.Rgba)) {}

// An expired pointer counts as unknown, so the file is then read and decoded anew.
TexturePtr Texture::Get(const std::string& path) {
    Bundle& bundle = Bundle::Current().HolderOf(path);
    if (TexturePtr known = bundle.Cache<std::weak_ptr<Texture>>()[path].lock()) return known;
    const std::string file = bundle.Read(path);
    return At(path, [&] { return Enter(bundle, path, PictureFile::Decode(file)); });
}

// If the path's texture is still held, that one is returned and the new picture is dropped without
// being charged.
TexturePtr Texture::Enter(Bundle& bundle, const std::string& path, PictureFile picture) {
    std::weak_ptr<Texture>& known = bundle.Cache<std::weak_ptr<Texture>>()[path];
    if (TexturePtr held = known.lock()) return held;
    // Must come before the move, which takes the bytes out of `picture`.
    bundle.Charge(picture.Rgba.size());
    const auto texture = std::make_shared<Texture>(std::move(picture));
    texture->SetName(path);
    known = texture;
    return texture;
}

// Only a `ContentError` turns into null; other exceptions pass through.
TexturePtr Texture::Decode(std::string_view bytes) {
    try {
        return std::make_shared<Texture>(PictureFile::Decode(bytes));
    } catch (const ContentError&) {
        return nullptr;
    }
}

// Bypasses the bundle's cache, so two calls for one file give two separate textures.
TexturePtr Texture::Load(const std::filesystem::path& file) {
    const std::optional<std::string> contents = ReadFile(file);
    const TexturePtr texture = contents ? Decode(*contents) : nullptr;
    if (texture) texture->SetName(file.filename());
    return texture;
}

TexturePtr Texture::Grey() const {
    const auto grey = std::make_shared<Texture>(width, height, Format::Grey);
    const std::uint8_t* pixel = bytes.data();
    for (std::uint8_t& shade : grey->bytes) {
        // The weights add up to 256, so white stays 255: (256 * 255 + 128) >> 8. Formats of one
        // byte are copied unchanged.
        shade = format == Format::Rgba ? (77 * pixel[0] + 150 * pixel[1] + 29 * pixel[2] + 128) >> 8 : *pixel;
        pixel += BytesPerPixel();
    }
    return grey;
}

TexturePtr Texture::Halved() const {
    const auto half = std::make_shared<Texture>(std::max(width / 2, 1), std::max(height / 2, 1), format);
    if (bytes.empty()) return half;
    const std::size_t parts = BytesPerPixel(), row = width * parts;
    // A side of one pixel has no neighbour, so the step is 0 and the same pixel is counted twice
    // instead of reading past the end.
    const std::size_t right = width > 1 ? parts : 0, below = height > 1 ? row : 0;
    std::uint8_t* target = half->bytes.data();
    for (int y = 0; y < half->height; ++y) {
        for (int x = 0; x < half->width; ++x) {
            // Of an odd side the last pixel is left out: 5 wide becomes 2, made from columns 0 to
            // 3.
            const std::uint8_t* source = &bytes[2 * (y * row + x * parts)];
            for (std::size_t part = 0; part < parts; ++part, ++source)
                *target++ = (source[0] + source[right] + source[below] + source[below + right] + 2) / 4;
        }
    }
    return half;
}

Texture Texture::Cropped(int x, int y, int partWidth, int partHeight) const {
    // Called for its exception alone, before anything is allocated. A negative `x` or `y` is
    // caught when the first row is copied.
    OffsetOf(x + partWidth - 1, y + partHeight - 1);
    Texture part(partWidth, partHeight, format);
    for (int row = 0; row < partHeight; ++row)
        std::copy_n(&bytes[OffsetOf(x, y + row)], partWidth * BytesPerPixel(), &part.bytes[part.OffsetOf(0, row)]);
    return part;
}

void Texture::DivideByAlpha() {
    if (format != Format::Rgba) return;
    for (std::span rest = EditBytes(); !rest.empty(); rest = rest.subspan(4)) {
        // Alpha is raised to the brightest part, so no quotient below exceeds 255. Added light of
        // 100, 50, 0 with alpha 0 becomes 255, 128, 0 with alpha 100.
        const int alpha = rest[3] = std::ranges::max(rest.first(4));
        // Alpha 0 would divide by zero, and 255 would change nothing.
        if (alpha == 0 || alpha == 255) continue;
        for (std::uint8_t& part : rest.first(3)) part = (part * 255 + alpha / 2) / alpha;
    }
}

// Recurses down to one pixel: 8 x 2 leads to 4 x 1, 2 x 1 and 1 x 1.
void Texture::PrepareLevels() {
    if (nextLevel || (width <= 1 && height <= 1)) return;
    nextLevel = Halved();
    nextLevel->PrepareLevels();
}

// The change is counted when the span is asked for, not when it is written to. Without row edits,
// `RowsChangedSince` answers that all may have changed.
std::span<std::uint8_t> Texture::EditBytes() {
    revision.Advance();
    nextLevel = nullptr;
    rowEdits.clear();
    return bytes;
}

std::span<std::uint8_t> Texture::EditRows(Rows rows) {
    // Throws for rows outside before any state has changed.
    const std::size_t begin = OffsetOf(0, rows.First), end = OffsetOf(width - 1, rows.First + rows.Count - 1);
    if (rowEdits.empty()) beforeRowEdits = revision.Number();
    revision.Advance();
    nextLevel = nullptr;
    rowEdits.resize(height);
    std::fill_n(&rowEdits[rows.First], rows.Count, revision.Number());
    // `end` is where the last pixel begins, hence the extra pixel. Rows 1 and 2 of a grey texture
    // 4 wide give 4 and 11, so 8 bytes.
    return std::span(bytes).subspan(begin, end + BytesPerPixel() - begin);
}

std::optional<Texture::Rows> Texture::RowsChangedSince(std::uint64_t number) const {
    // An assignment brings the other texture's edits along, but a later revision than any of them.
    if (rowEdits.empty() || number < beforeRowEdits || std::ranges::max(rowEdits) != revision.Number())
        return std::nullopt;
    Rows changed;
    for (int row = 0; row < height; ++row) {
        // The answer is one run that includes untouched rows between. With row 2 stamped 6 and row
        // 5 stamped 7, asking since 5 gives 4 rows from row 2, and since 6 only row 5.
        if (rowEdits[row] <= number) continue;
        if (changed.Count == 0) changed.First = row;
        changed.Count = row + 1 - changed.First;
    }
    return changed;
}

Color Texture::Pixel(int x, int y) const {
    const std::uint8_t* pixel = &bytes[OffsetOf(x, y)];
    if (IsDistanceField()) return WHITE.WithAlpha(*pixel / 255.0f);
    if (format == Format::Grey) return {*pixel / 255.0f, *pixel / 255.0f, *pixel / 255.0f, 1};
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Texture::SetPixel(int x, int y, Color colour) {
    const float parts[] = {colour.R, colour.G, colour.B, format == Format::Grey ? colour.G : colour.A};
    std::uint8_t* byte = &EditBytes()[OffsetOf(x, y)];
    // One byte takes the last slot, which is green for grey and alpha for a distance field; four
    // bytes take all. Adding 0.5 rounds to the nearest.
    for (const float part : std::span(parts).last(BytesPerPixel()))
        *byte++ = static_cast<std::uint8_t>(Clamp01(part) * 255 + 0.5f);
}

// New pixels are 0. The final assignment leaves the texture the name it has in the census.
void Texture::Resize(int newWidth, int newHeight) {
    Texture resized(newWidth, newHeight, format);
    const int keptBytes = std::min(width, newWidth) * BytesPerPixel();
    // Without the test of `keptBytes`, `OffsetOf` would throw for a width of 0.
    for (int y = 0; keptBytes > 0 && y < std::min(height, newHeight); ++y)
        std::copy_n(&bytes[OffsetOf(0, y)], keptBytes, &resized.bytes[resized.OffsetOf(0, y)]);
    *this = std::move(resized);
}

std::string Texture::EncodePng(bool withAlpha) const {
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = static_cast<png_uint_32>(width),
                    .height = static_cast<png_uint_32>(height),
                    .format = format == Format::Rgba ? PNG_FORMAT_RGBA : PNG_FORMAT_GRAY};
    std::vector<std::uint8_t> colours;
    if (format == Format::Rgba && !withAlpha) {
        image.format = PNG_FORMAT_RGB;
        colours.resize(bytes.size() / 4 * 3);
        for (std::size_t pixel = 0; pixel < bytes.size() / 4; ++pixel)
            std::copy_n(&bytes[4 * pixel], 3, &colours[3 * pixel]);
    }
    // An upper bound; the writer puts the true length into `size`, and the string is cut to it.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string png(size, '\0');
    if (!png_image_write_to_memory(&image, png.data(), &size, 0, (colours.empty() ? bytes : colours).data(), 0,
                                   nullptr))
        throw std::runtime_error(fmt::format("No PNG can be made: {}", image.message));
    png.resize(size);
    return png;
}

// stb ignores alpha, so transparent pixels come out in their bare colour.
std::string Texture::EncodeJpeg(int quality) const {
    std::string jpeg;
    stbi_write_jpg_to_func(AppendTo, &jpeg, width, height, BytesPerPixel(), bytes.data(), quality);
    return jpeg;
}

void Texture::SavePng(const std::filesystem::path& file) const {
    std::ofstream stream(file, std::ios::binary);
    // Flushing first lets a full disk show up in this test rather than go unnoticed in the
    // destructor.
    if (!(stream << EncodePng() << std::flush)) throw std::runtime_error(file.string() + " cannot be written");
}

// Pixel 3, 2 of an RGBA texture 10 wide lies at (2 * 10 + 3) * 4 = 92.
std::size_t Texture::OffsetOf(int x, int y) const {
    if (x < 0 || y < 0 || x >= width || y >= height)
        throw std::out_of_range(fmt::format("A texture of {0} x {1} has no pixel {2}, {3}", width, height, x, y));
    return (static_cast<std::size_t>(y) * width + x) * BytesPerPixel();
}

}  // namespace engine
