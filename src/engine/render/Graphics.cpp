#include "engine/render/Graphics.h"

#include "engine/render/gl/Device.h"
#include "engine/render/gl/OffScreen.h"
#include "engine/render/gl/Window.h"

namespace engine {
namespace {

gl::Device* device = nullptr;         // owned; not freed with the statics, when the driver may be gone
gl::Device* pictureDevice = nullptr;  // likewise; only while there is no other
DrawStatistics statistics;

template <class Draw>
Texture TakePicture(Draw draw) {
    gl::Device* open = device ? device : pictureDevice;
    const auto borrowed = open ? nullptr : std::make_unique<gl::Device>(std::make_unique<gl::OffScreen>());
    gl::Device& used = open ? *open : *borrowed;
    Texture picture = draw(used);
    if (pictureDevice) pictureDevice->FreeUnusedTextures();
    statistics = used.Statistics();
    return picture;
}

}  // namespace

void Graphics::OpenWindow(const std::string& title) {
    Close();
    device = new gl::Device(std::make_unique<gl::Window>(title));
}

void Graphics::OpenOffScreen() {
    Close();
    device = new gl::Device(std::make_unique<gl::OffScreen>());
}

void Graphics::PrepareForPictures() {
    if (!device && !pictureDevice) pictureDevice = new gl::Device(std::make_unique<gl::OffScreen>());
}

void Graphics::Close() {
    delete std::exchange(pictureDevice, nullptr);
    delete std::exchange(device, nullptr);
}

bool Graphics::IsOpen() {
    return device;
}

void Graphics::DrawFrame() {
    if (!device) return;
    device->DrawFrame();
    statistics = device->Statistics();
}

Texture Graphics::Screenshot() {
    return TakePicture([](gl::Device& used) { return used.Screenshot(); });
}

Texture Graphics::Render(Camera& camera, int width, int height) {
    return TakePicture([&](gl::Device& used) { return used.Render(camera, {width, height}); });
}

void Graphics::Prepare(const Mesh& mesh) {
    if (device) device->Prepare(mesh);
}

bool Graphics::Prepare(const Texture& texture) {
    return !device || device->Prepare(texture);
}

bool Graphics::LacksCard() {
    return device && device->LacksCard();
}

QualityLevel Graphics::Level() {
    return device ? device->Level() : Quality::Level.value_or(QualityLevel::High);
}

DrawStatistics Graphics::Statistics() {
    return statistics;
}

}  // namespace engine
