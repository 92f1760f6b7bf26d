#include "manual/builder/PagePictures.h"

#include <fmt/format.h>
#include <png.h>

#include <fstream>
#include <set>
#include <vector>

#include "manual/builder/ExternalProgram.h"

namespace game {
namespace {

struct GreyPicture {
    unsigned Width = 0, Height = 0;
    std::vector<std::uint8_t> Pixels;
};

GreyPicture ReadPgm(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    GreyPicture picture;
    std::string kind, white;
    (file >> kind >> picture.Width >> picture.Height >> white).ignore();
    picture.Pixels.resize(picture.Width * picture.Height);
    file.read(reinterpret_cast<char*>(picture.Pixels.data()), std::ssize(picture.Pixels));
    if (!file || kind != "P5" || white != "255") throw std::runtime_error("Could not read " + path.string());
    return picture;
}

GreyPicture PreviewOf(const GreyPicture& page) {
    constexpr int STEP = PagePictures::PREVIEW_STEP;
    GreyPicture preview{page.Width / STEP, page.Height / STEP};
    preview.Pixels.resize(preview.Width * preview.Height);
    for (std::size_t at = 0; at < preview.Pixels.size(); ++at) {
        const std::uint8_t* row = &page.Pixels[STEP * (at / preview.Width * page.Width + at % preview.Width)];
        int sum = 0;
        for (int y = 0; y < STEP; ++y, row += page.Width)
            for (int x = 0; x < STEP; ++x) sum += row[x];
        preview.Pixels[at] = sum / (STEP * STEP);
    }
    return preview;
}

/// Unfiltered and lightly packed, to be quick to write and to read: pdftoppm takes far longer for its own PNG.
void WritePng(const GreyPicture& picture, const std::filesystem::path& path) {
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = picture.Width,
                    .height = picture.Height,
                    .format = PNG_FORMAT_GRAY,
                    .flags = PNG_IMAGE_FLAG_FAST};
    if (!png_image_write_to_file(&image, path.c_str(), false, picture.Pixels.data(), 0, nullptr))
        throw std::runtime_error(fmt::format("Could not write {}: {}", path.string(), image.message));
}

}  // namespace

std::string PagePictures::NameOf(int page) {
    return fmt::format("page-{:02}.png", page);
}

void PagePictures::Take(const std::filesystem::path& pdf, int pageCount, const std::filesystem::path& folder) {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    ExternalProgram({"pdftoppm", "-gray", "-r", std::to_string(DOTS_PER_INCH), pdf, folder / "raw"}).Finish();

    const std::set<std::filesystem::path> taken(std::filesystem::directory_iterator(folder), {});
    if (std::ssize(taken) != pageCount)
        throw std::runtime_error(fmt::format("{} has {} pages instead of {}", pdf.string(), taken.size(), pageCount));
    for (int page = 1; const std::filesystem::path& raw : taken) {
        const GreyPicture picture = ReadPgm(raw);
        std::filesystem::path file = folder / NameOf(page++);
        WritePng(picture, file);
        WritePng(PreviewOf(picture), file.replace_extension(".small.png"));
        std::filesystem::remove(raw);
    }
}

}  // namespace game
