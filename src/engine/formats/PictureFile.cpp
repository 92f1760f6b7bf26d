#include "engine/formats/PictureFile.h"

#include <fmt/format.h>
#include <png.h>
#include <turbojpeg.h>

#include <memory>

#include "engine/data/ContentError.h"

namespace engine {
namespace {

/// So that any graphics device takes it.
constexpr std::int64_t LONGEST_PICTURE_SIDE = 4096;

PictureFile BlankPicture(std::int64_t width, std::int64_t height) {
    if (width < 1 || height < 1 || width > LONGEST_PICTURE_SIDE || height > LONGEST_PICTURE_SIDE)
        throw ContentError(fmt::format("expected a picture of {0} x {0} at most, found {1} x {2}", LONGEST_PICTURE_SIDE,
                                       width, height));
    return {static_cast<int>(width), static_cast<int>(height), std::vector<std::uint8_t>(width * height * 4)};
}

ContentError DamagedPicture(std::string_view why) {
    return ContentError(fmt::format("this picture is damaged: {}", why));
}

PictureFile DecodePng(std::string_view bytes) {
    png_image image{.version = PNG_IMAGE_VERSION};
    const std::unique_ptr<png_image, decltype(&png_image_free)> closer(&image, png_image_free);
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) throw DamagedPicture(image.message);
    PictureFile picture = BlankPicture(image.width, image.height);
    image.format = PNG_FORMAT_RGBA;
    image.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    if (!png_image_finish_read(&image, nullptr, picture.Rgba.data(), 0, nullptr)) throw DamagedPicture(image.message);
    return picture;
}

PictureFile DecodeJpeg(std::string_view bytes) {
    const std::unique_ptr<void, decltype(&tjDestroy)> decoder(tjInitDecompress(), tjDestroy);
    const auto* first = reinterpret_cast<const unsigned char*>(bytes.data());
    int width = 0, height = 0, sampling = 0, colours = 0;
    if (tjDecompressHeader3(decoder.get(), first, bytes.size(), &width, &height, &sampling, &colours) != 0)
        throw DamagedPicture(tjGetErrorStr2(decoder.get()));
    PictureFile picture = BlankPicture(width, height);
    if (tjDecompress2(decoder.get(), first, bytes.size(), picture.Rgba.data(), width, 0, height, TJPF_RGBA,
                      TJFLAG_LIMITSCANS) != 0)
        throw DamagedPicture(tjGetErrorStr2(decoder.get()));
    return picture;
}

}  // namespace

PictureFile PictureFile::Decode(std::string_view bytes) {
    if (bytes.starts_with("\x89PNG")) return DecodePng(bytes);
    if (bytes.starts_with("\xff\xd8")) return DecodeJpeg(bytes);
    throw ContentError("this is no picture");
}

}  // namespace engine
