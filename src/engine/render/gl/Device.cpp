#include "engine/render/gl/Device.h"

#include <algorithm>
#include <chrono>

#include "engine/log/Console.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/ShadowFocus.h"

namespace engine::gl {
namespace {

/// In metres or radians: about two pixels.
constexpr float NOTICEABLE_MOVE = 0.003f;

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

bool AreClose(const Mat4& a, const Mat4& b) {
    return std::ranges::all_of(std::array{0, 1, 2, 3},
                               [&](int i) { return glm::distance(a[i], b[i]) < NOTICEABLE_MOVE; });
}

}  // namespace

Device::Device(std::unique_ptr<Display> opened) : display(std::move(opened)) {
    if (IsSoftwareDriver() && display->HasWindow()) ownLevel = chooser.emplace().Choose(/*isMoving=*/false);
}

void Device::DrawFrame() {
    if (!display->BeginFrame()) return;
    const auto start = std::chrono::steady_clock::now();
    const bool isChoosing = chooser && !Quality::Level;
    isMoving = HasMoved();
    if (isChoosing) ownLevel = chooser->Choose(isMoving);
    for (Camera* camera : CamerasByDepth())
        if (const TexturePtr target = camera->Target) *target = Render(*camera, {target->Width(), target->Height()});

    const GLuint framebuffer = display->HasWindow() ? 0 : Fit(screen, ScreenSize(), SamplesAt(Level()) > 1 ? 0 : 1);
    DrawScreen(framebuffer);
    display->EndFrame();
    textures.EndFrame();

    const std::chrono::duration<float> passed = std::chrono::steady_clock::now() - start;
    if (isChoosing) chooser->NoteFrame(passed.count(), /*wasKept=*/!wasSceneDrawn);
    if (isChoosing) Rehearse(framebuffer, QualityLevel::Low);
    Rehearse(framebuffer, Level());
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

int Device::SamplesAt(QualityLevel level) const {
    return Quality::Samples.value_or(level == QualityLevel::Low ? 1 : Quality::SmoothSamples);
}

bool Device::HasMoved() {
    std::vector<Mat4> poses;
    if (const Camera* camera = Camera::Main()) poses.push_back(camera->Owner().WorldMatrix());
    for (const ShadowFocus* focus : ShadowFocus::All()) poses.push_back(focus->Owner().WorldMatrix());
    std::swap(poses, lastPoses);
    return !std::ranges::equal(poses, lastPoses, AreClose);
}

void Device::Rehearse(GLuint framebuffer, QualityLevel level) {
    const int samples = SamplesAt(level);
    if (!rehearsed.emplace(level, samples).second) return;
    const Texture field(1, 1, Texture::Format::DistanceField);
    const Destination plain{framebuffer, {0, 0}, {1, 1}};
    const Destination smooth{samples > 1 ? Fit(smoothScreen, ScreenSize(), samples) : framebuffer, {0, 0}, {1, 1}};
    for (const bool inMotion : {false, true}) {
        scene.SetLevel(level, inMotion);
        scene.Rehearse(field, smooth);
    }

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
    scene.SetLevel(Level(), isMoving);
    const int samples = SamplesAt(Level());
    Destination drawn = whole;
    if (samples > 1) drawn.Framebuffer = Fit(smooth, whole.Size, samples);

    // Only the screen's smooth canvas lasts from frame to frame with nothing but the cameras' pictures on it.
    if (samples == 1 || &smooth != &smoothScreen || cameras.size() > 1) scene.ForgetPicture();
    wasSceneDrawn = false;
    if (cameras.empty() || !ClearsAll(*cameras.front())) {
        scene.ForgetPicture();
        glBindFramebuffer(GL_FRAMEBUFFER, drawn.Framebuffer);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    for (Camera* camera : cameras)
        Console::Guard([&] { DrawCamera(*camera, drawn); }, [camera] { return camera->Describe(); });
    if (samples > 1) smooth->ResolveInto(whole.Framebuffer);
}

void Device::DrawCamera(Camera& camera, const Destination& whole) {
    const glm::ivec2 corner = glm::round(camera.Viewport.Position * Vec2(whole.Size));
    const Destination part{whole.Framebuffer, corner,
                           glm::ivec2(glm::round(camera.Viewport.Max() * Vec2(whole.Size))) - corner};
    if (part.Size.x <= 0 || part.Size.y <= 0) return;

    list.Collect(camera.Owner().Position());
    wasSceneDrawn |= scene.Draw(camera, list, part);
    const auto* effect = camera.GetComponent<CameraEffect>();
    const bool hasEffect = effect && effect->IsShowing();
    if (hasEffect) (effects ? *effects : effects.emplace()).Draw(*effect, part);

    Overlay overlay(part.Size);
    camera.OnRendered(overlay);
    overlays.Draw(overlay, part);
    if (hasEffect || !overlay.Batches().empty()) scene.ForgetPicture();
}

}  // namespace engine::gl
