#include "engine/render/gl/Device.h"

#include <algorithm>

#include "engine/log/Console.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"

namespace engine::gl {
namespace {

constexpr int SMOOTH_SAMPLES = 4;

glm::ivec2 ScreenSize() {
    return {Screen::Width(), Screen::Height()};
}

GLuint Fit(std::optional<Canvas>& canvas, glm::ivec2 size, int samples) {
    if (!canvas || !canvas->Fits(size, samples)) canvas.emplace(size, samples);
    return canvas->Framebuffer();
}

std::vector<Camera*> CamerasByDepth() {
    std::vector<Camera*> cameras = Camera::All();
    std::ranges::stable_sort(cameras, {}, &Camera::Depth);
    return cameras;
}

bool ClearsAll(const Camera& camera) {
    return camera.ClearsColour && camera.Viewport.Position == Vec2(0) && camera.Viewport.Size == Vec2(1);
}

}  // namespace

Device::Device(std::unique_ptr<Display> opened)
    : display(std::move(opened)),
      ownLevel(IsSoftwareDriver() && display->HasWindow() ? QualityLevel::Low : QualityLevel::High) {}

void Device::DrawFrame() {
    if (!display->BeginFrame()) return;
    for (Camera* camera : CamerasByDepth())
        if (const TexturePtr target = camera->Target) *target = Render(*camera, {target->Width(), target->Height()});

    const GLuint framebuffer = display->HasWindow() ? 0 : Fit(screen, ScreenSize(), Samples() > 1 ? 0 : 1);
    DrawScreen(framebuffer);
    display->EndFrame();
    textures.EndFrame();
    if (std::exchange(rehearsed, {Level(), Samples()}) != std::pair(Level(), Samples())) Rehearse(framebuffer);
}

Texture Device::Screenshot() {
    const Canvas canvas(ScreenSize(), 1);
    DrawScreen(canvas.Framebuffer());
    return canvas.Read();
}

Texture Device::Render(Camera& camera, glm::ivec2 size) {
    statistics = {};
    const Canvas canvas(size, 1);
    std::optional<Canvas> smooth;
    DrawCameras({&camera}, {canvas.Framebuffer(), {0, 0}, size}, smooth);
    return canvas.Read();
}

QualityLevel Device::Level() const {
    return Quality::Level.value_or(ownLevel);
}

int Device::Samples() const {
    return Quality::Samples.value_or(Level() == QualityLevel::Low ? 1 : SMOOTH_SAMPLES);
}

void Device::Rehearse(GLuint framebuffer) {
    const Texture field(1, 1, Texture::Format::DistanceField);
    const Destination plain{framebuffer, {0, 0}, {1, 1}};
    const Destination smooth{Samples() > 1 ? Fit(smoothScreen, ScreenSize(), Samples()) : framebuffer, {0, 0}, {1, 1}};
    scene.SetLevel(Level());
    scene.Rehearse(field, smooth);

    Overlay overlay(plain.Size);
    overlay.Fill(WHITE);
    overlays.Draw(overlay, smooth);
    overlay.AddRect({Vec2(0), Vec2(1)}, WHITE, &field);
    overlays.Draw(overlay, plain);
}

void Device::DrawScreen(GLuint framebuffer) {
    statistics = {};
    const Destination whole{framebuffer, {0, 0}, ScreenSize()};
    std::vector<Camera*> cameras = CamerasByDepth();
    std::erase_if(cameras, [](const Camera* camera) { return camera->Target != nullptr; });
    DrawCameras(cameras, whole, smoothScreen);

    Overlay overlay(whole.Size);
    Console::Guard([&] { Overlay::OnDraw(overlay); }, [] { return "drawing the overlay"; });
    overlays.Draw(overlay, whole);
}

void Device::DrawCameras(const std::vector<Camera*>& cameras, const Destination& whole, std::optional<Canvas>& smooth) {
    scene.SetLevel(Level());
    Destination drawn = whole;
    if (Samples() > 1)
        drawn.Framebuffer = Fit(smooth, whole.Size, Samples());
    else
        smooth.reset();

    if (cameras.empty() || !ClearsAll(*cameras.front())) {
        glBindFramebuffer(GL_FRAMEBUFFER, drawn.Framebuffer);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    for (Camera* camera : cameras)
        Console::Guard([&] { DrawCamera(*camera, drawn); }, [camera] { return camera->Describe(); });
    if (smooth) smooth->ResolveInto(whole.Framebuffer);
}

void Device::DrawCamera(Camera& camera, const Destination& whole) {
    const glm::ivec2 corner = glm::round(camera.Viewport.Position * Vec2(whole.Size));
    const Destination part{whole.Framebuffer, corner,
                           glm::ivec2(glm::round(camera.Viewport.Max() * Vec2(whole.Size))) - corner};
    if (part.Size.x <= 0 || part.Size.y <= 0) return;

    list.Eye = camera.Owner().Position();
    list.Items.clear();
    list.Glows.clear();
    for (Renderer* renderer : Renderer::All())
        Console::Guard([&] { renderer->Submit(list); }, [renderer] { return renderer->Describe(); });
    scene.Draw(camera, list, part);
    if (const auto* effect = camera.GetComponent<CameraEffect>(); effect && effect->IsShowing())
        (effects ? *effects : effects.emplace()).Draw(*effect, part);

    Overlay overlay(part.Size);
    camera.OnRendered(overlay);
    overlays.Draw(overlay, part);
}

}  // namespace engine::gl
