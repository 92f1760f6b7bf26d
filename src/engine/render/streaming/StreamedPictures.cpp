#include "engine/render/streaming/StreamedPictures.h"

#include <png.h>

#include <algorithm>

#include "engine/render/Graphics.h"

namespace engine {
namespace {

constexpr int TALLEST_PREVIEW = 512;
constexpr unsigned LONGEST_STREAMED_SIDE = 4096;

/// Straight into one byte a pixel: by way of `Texture::Load`, a page would take several times the memory.
TexturePtr LoadGrey(const std::filesystem::path& file) {
    png_image png{.version = PNG_IMAGE_VERSION};
    if (!png_image_begin_read_from_file(&png, file.c_str())) return nullptr;
    const std::unique_ptr<png_image, decltype(&png_image_free)> reading(&png, png_image_free);
    if (std::max(png.width, png.height) > LONGEST_STREAMED_SIDE) return nullptr;

    png.format = PNG_FORMAT_GRAY;
    const png_color paper{255, 255, 255};
    const auto picture = std::make_shared<Texture>(png.width, png.height, Texture::Format::Grey);
    picture->SetName(file.filename());
    return png_image_finish_read(&png, &paper, picture->EditBytes().data(), 0, nullptr) ? picture : nullptr;
}

}  // namespace

StreamedPictures::StreamedPictures(std::vector<std::filesystem::path> pictureFiles)
    : files(std::move(pictureFiles)),
      drawable(files.size()),
      previews(files.size()),
      wholes(files.size()),
      worker([this](std::stop_token stop) { Work(stop); }) {}

StreamedPictures::~StreamedPictures() = default;

TexturePtr StreamedPictures::LoadPreview(const std::filesystem::path& file) {
    TexturePtr preview = LoadGrey(std::filesystem::path(file).replace_extension(".small.png"));
    if (!preview) preview = LoadGrey(file);
    while (preview && preview->Height() > TALLEST_PREVIEW) preview = preview->Halved();
    return preview;
}

void StreamedPictures::Want(std::vector<int> indices) {
    std::erase_if(indices, [this](int index) { return index < 0 || index >= std::ssize(files); });
    if (const std::scoped_lock lock(mutex); indices != wanted) {
        for (const int index : wanted) {
            if (std::ranges::count(indices, index) > 0) continue;
            wholes[index] = {};
            drawable[index] = nullptr;
        }
        wanted = std::move(indices);
        wantedChanged.notify_one();
    }
    SendAhead();
}

void StreamedPictures::SendAhead() {
    for (const int index : wanted) {
        std::unique_lock lock(mutex);
        const TexturePtr picture = wholes[index].Picture;
        lock.unlock();
        drawable[index] = picture && Graphics::Prepare(*picture) ? picture : nullptr;
    }
}

TexturePtr StreamedPictures::Preview(int index) const {
    const std::scoped_lock lock(mutex);
    return previews.at(index).Picture;
}

TexturePtr StreamedPictures::Best(int index) const {
    return drawable.at(index) ? drawable[index] : Preview(index);
}

bool StreamedPictures::IsIdle() const {
    const std::scoped_lock lock(mutex);
    return !NextJob() && std::ranges::equal(wholes, drawable, {}, &Slot::Picture);
}

/// What is being looked at, then the previews, then what may be looked at next.
std::optional<StreamedPictures::Job> StreamedPictures::NextJob() const {
    const auto whole = std::ranges::find_if(wanted, [this](int index) { return !wholes[index].WasTried; });
    const auto preview = std::ranges::find(previews, false, &Slot::WasTried);
    if (whole != wanted.end() && (whole == wanted.begin() || preview == previews.end())) return Job{*whole, false};
    if (preview != previews.end()) return Job{static_cast<int>(preview - previews.begin()), true};
    return std::nullopt;
}

void StreamedPictures::Work(std::stop_token stop) {
    std::unique_lock lock(mutex);
    while (wantedChanged.wait(lock, stop, [this] { return NextJob().has_value(); }) && !stop.stop_requested()) {
        const auto [index, isPreview] = *NextJob();
        lock.unlock();
        const TexturePtr picture = isPreview ? LoadPreview(files[index]) : LoadGrey(files[index]);
        if (picture) picture->PrepareLevels();
        lock.lock();
        if (isPreview)
            previews[index] = {picture, true};
        else if (std::ranges::count(wanted, index) > 0)
            wholes[index] = {picture, true};
    }
}

}  // namespace engine
