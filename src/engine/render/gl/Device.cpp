/*
 * Runs a frame: cameras with a texture as target come first, then the headset's eyes, then the
 * window, and last the timing and rehearsal of shaders. Cameras draw into a canvas of several
 * samples when smoothing is on, which is resolved into the plain target afterwards. The scene
 * drawer may keep its picture from one frame to the next, so whatever draws over that picture or
 * uses another canvas must call `ForgetPicture`. Canvases are kept and made anew only when their
 * size or samples change.
 */
#include "engine/render/gl/Device.h"

#include <algorithm>
#include <chrono>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/headset/Headset.h"
#include "engine/log/Console.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/light/ShadowFocus.h"

namespace engine::gl {
namespace {

/// In metres or radians: about two pixels.
constexpr float NOTICEABLE_MOVE = 0.003f;

glm::ivec2 ScreenSize() {
    return {Screen::Width(), Screen::Height()};
}

// A canvas that no longer fits is destroyed here, so a framebuffer number from an earlier call
// must not be used after one with another size.
GLuint Fit(std::optional<Canvas>& canvas, glm::ivec2 size, int samples) {
    if (!canvas || !canvas->Fits(size, samples)) canvas.emplace(size, samples);
    return canvas->Framebuffer();
}

std::vector<Camera*> CamerasByDepth() {
    std::vector<Camera*> cameras = Camera::All();
    // Stable, so that cameras of equal depth keep their order from `Camera::All`.
    std::ranges::stable_sort(cameras, {}, &Camera::Depth);
    return cameras;
}

bool ClearsAll(const Camera& camera) {
    return camera.ClearsColour && camera.Viewport.Position == Vec2(0) && camera.Viewport.Size == Vec2(1);
}

void ClearToBlack(GLuint framebuffer) {
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

// Compares column by column. In a pose the first three are axes, where a small distance is about
// the angle turned, and the fourth is the position.
bool AreClose(const Mat4& a, const Mat4& b) {
    return std::ranges::all_of(std::array{0, 1, 2, 3},
                               [&](int i) { return glm::distance(a[i], b[i]) < NOTICEABLE_MOVE; });
}

Overlay CollectOverlay(Overlay::Surface surface) {
    Overlay overlay(Screen::Size(), surface);
    Console::Guard([&] { Overlay::OnDraw(overlay); }, [] { return "drawing the overlay"; });
    return overlay;
}

Sight SightOfEye(const HeadsetEye& eye, const Camera& camera) {
    const TrackedPose pose = TrackedPose{camera.Owner().Position(), camera.Owner().Rotation()} * eye.FromHead;
    const Vec2 size = eye.UpperRight - eye.LowerLeft, middle = (eye.UpperRight + eye.LowerLeft) / 2.0f;
    Mat4 projection = glm::perspectiveLH_NO(2 * std::atan(size.y / 2), size.x / size.y, camera.Near, camera.Far);
    // Shifts the symmetric projection to the eye's lopsided view. With edges at -1.2 and 0.8 the
    // width is 2 and the middle -0.2, so this is 0.2, and the edges land on -1 and 1.
    projection[2][0] = -2 * middle.x / size.x;
    projection[2][1] = -2 * middle.y / size.y;
    // The inverse of the eye's pose: the position is taken away first, then the rotation undone by
    // its conjugate.
    return {projection * glm::translate(glm::mat4_cast(glm::conjugate(pose.Rotation)), -pose.Position),
            Vec4(pose.Position, 1), camera.LayerMask};
}

}  // namespace

Device::Device(std::unique_ptr<Display> opened) : display(std::move(opened)) {
    if (IsSoftwareDriver() && display->HasWindow()) ownLevel = chooser.emplace().Choose(/*isMoving=*/false);
    if (Headset::Current() && display->HasWindow()) Headset::Current()->OpenDisplay();
}

// The body runs before the members are destroyed, so the headset lets go while the display still
// exists.
Device::~Device() {
    if (Headset::Current() && display->HasWindow()) Headset::Current()->CloseDisplay();
}

void Device::DrawFrame() {
    const bool isWindowSeen = display->BeginFrame();
    // A hidden window does not stop the frame while there is a headset.
    if (!isWindowSeen && !Headset::Current()) return;
    const auto start = std::chrono::steady_clock::now();
    // A level that was asked for suspends the chooser, which then neither chooses nor learns from
    // this frame.
    const bool isChoosing = chooser && !Quality::Level;
    isMoving = HasMoved();
    if (isChoosing) ownLevel = chooser->Choose(isMoving);
    DrawTargets();

    // Reset after the targets, so that the numbers cover the eyes and the window only.
    statistics = {};
    const bool areEyesDrawn = Headset::Current() && DrawEyes(*Headset::Current());
    if (!isWindowSeen) return textures.EndFrame();
    // Without a window the picture goes to a canvas. It needs depth only when cameras draw
    // straight into it, not when a smooth one is resolved into it.
    const GLuint framebuffer = display->HasWindow() ? 0 : Fit(screen, ScreenSize(), SamplesAt(Level()) > 1 ? 0 : 1);
    DrawScreen(framebuffer, areEyesDrawn);
    display->EndFrame();
    textures.EndFrame();

    const std::chrono::duration<float> passed = std::chrono::steady_clock::now() - start;
    if (isChoosing) chooser->NoteFrame(passed.count(), /*wasKept=*/!wasSceneDrawn);
    // Comes after the time was taken, so that it does not count against the level. Low is
    // rehearsed ahead, ready for the chooser to fall back on.
    if (isChoosing) Rehearse(framebuffer, QualityLevel::Low);
    Rehearse(framebuffer, Level());
}

void Device::DrawTargets() {
    // Going by depth, a camera can show what one of lower depth has just drawn into its texture.
    for (Camera* camera : CamerasByDepth())
        if (const TexturePtr target = camera->Target) *target = Render(*camera, {target->Width(), target->Height()});
}

Texture Device::Screenshot() {
    DrawTargets();
    statistics = {};
    const Canvas canvas(ScreenSize(), 1);
    DrawScreen(canvas.Framebuffer());
    return canvas.Read();
}

Texture Device::Render(Camera& camera, glm::ivec2 size) {
    statistics = {};
    const Canvas canvas(size, 1);
    // A canvas of its own, which also makes `DrawCameras` forget the kept picture instead of
    // mixing it with this one.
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
    // After the swap `poses` holds the earlier ones. A camera or focus that came or went counts as
    // movement too, since the lengths differ.
    std::swap(poses, lastPoses);
    return !std::ranges::equal(poses, lastPoses, AreClose);
}

void Device::Rehearse(GLuint framebuffer, QualityLevel level) {
    const int samples = SamplesAt(level);
    // The insertion fails for a pair of level and samples seen before, so each is rehearsed once.
    if (!rehearsed.emplace(level, samples).second) return;
    const Texture field(1, 1, Texture::Format::DistanceField);
    const Destination plain{framebuffer, {0, 0}, {1, 1}};
    const Destination smooth{samples > 1 ? Fit(smoothScreen, ScreenSize(), samples) : framebuffer, {0, 0}, {1, 1}};
    // Both values are tried, since the level's settings are given together with the motion.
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

bool Device::DrawEyes(Headset& headset) {
    const std::span<const HeadsetEye> eyes = headset.BeginFrame();
    // Without eyes to draw there is no camera either, so collecting and lighting are skipped, but
    // the headset's frame is still ended below.
    Camera* camera = eyes.empty() ? nullptr : Camera::Main();
    std::optional<SceneDrawer::SharedLight> light;
    if (camera) {
        scene.SetLevel(Level(), /*isMoving=*/true);
        // Collected once, from the head's position, and shared by both eyes together with the
        // light.
        list.Collect(camera->Owner().Position());
        light.emplace(*camera);
    }
    const Overlay notices = CollectOverlay(Overlay::Surface::World), veil = CollectOverlay(Overlay::Surface::Eyes);
    const int samples = SamplesAt(Level());

    // Backwards, so that the left eye is last and stays in `eyePicture` for the window to mirror.
    for (auto eye = eyes.rbegin(); eye != eyes.rend(); ++eye) {
        const GLuint plain = Fit(eyePicture, eye->Size, samples > 1 ? 0 : 1);
        const Destination drawn{samples > 1 ? Fit(smoothEye, eye->Size, samples) : plain, {0, 0}, eye->Size};
        const auto draw = [&] {
            const Sight sight = SightOfEye(*eye, *camera);
            scene.DrawEye(*camera, sight, list, *light, drawn);
            Finish(*camera, drawn);
            overlays.Draw(notices, sight.ToScreen() * noticeBoard.Place(notices, camera->Owner()), drawn);
        };
        // Without a main camera the eye still gets a black picture, with the veil over it.
        if (camera)
            Console::Guard(draw, [camera] { return camera->Describe(); });
        else
            ClearToBlack(drawn.Framebuffer);
        overlays.Draw(veil, drawn);
        if (samples > 1) smoothEye->ResolveInto(plain);
        Submit(*eyePicture, *eye);
    }
    glActiveTexture(GL_TEXTURE0);  // a runtime may bind its own, and this unit is bound anew for each call
    headset.EndFrame();
    return !eyes.empty();
}

// The bytes are copied as they are: they are encoded already.
void Device::Submit(const Canvas& picture, const HeadsetEye& eye) {
    if (!eye.Texture) return;
    glDisable(GL_FRAMEBUFFER_SRGB);
    glBindFramebuffer(GL_FRAMEBUFFER, eyeTarget);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, eye.Texture, 0);
    picture.ResolveInto(eyeTarget);
    // Detached while `eyeTarget` is still bound by `ResolveInto`, so that it does not hold on to
    // the headset's texture.
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, 0, 0);
}

void Device::DrawScreen(GLuint framebuffer, bool areEyesDrawn) {
    const Headset* headset = Headset::Current();
    const bool isMonitor = headset && headset->IsWindowTheMonitor(), showsHead = !isMonitor || headset->IsMirrored;
    const Destination whole{framebuffer, {0, 0}, ScreenSize()};
    std::vector<Camera*> cameras = CamerasByDepth();
    // Drops cameras with a target, and of the others those for the wrong viewer: the monitor's
    // when the head's view is shown, or else the head's.
    std::erase_if(cameras, [=](const Camera* camera) { return camera->Target || camera->IsForMonitor == showsHead; });
    if (showsHead && areEyesDrawn) {
        eyePicture->Cover(framebuffer, whole.Size);
    } else {
        DrawCameras(cameras, whole, smoothScreen);
        // Reached when a headset drew no eyes, so its notices and veil are not in the picture yet.
        if (showsHead && headset) DrawNoticesInWindow(whole);
    }
    if (isMonitor) overlays.Draw(CollectOverlay(Overlay::Surface::Monitor), whole);
    overlays.Draw(CollectOverlay(Overlay::Surface::Window), whole);
}

void Device::DrawNoticesInWindow(const Destination& whole) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Overlay notices = CollectOverlay(Overlay::Surface::World);
    const Mat4 toScreen = camera->ProjectionMatrix(camera->Aspect()) * camera->ViewMatrix();
    overlays.Draw(notices, toScreen * noticeBoard.Place(notices, camera->Owner()), whole);
    overlays.Draw(CollectOverlay(Overlay::Surface::Eyes), whole);
}

void Device::DrawCameras(const std::vector<Camera*>& cameras, const Destination& whole, std::optional<Canvas>& smooth) {
    scene.SetLevel(Level(), isMoving);
    const int samples = SamplesAt(Level());
    Destination drawn = whole;
    if (samples > 1) drawn.Framebuffer = Fit(smooth, whole.Size, samples);

    // Only the screen's smooth canvas lasts from frame to frame with nothing but the cameras' pictures on it.
    if (samples == 1 || &smooth != &smoothScreen || cameras.size() > 1) scene.ForgetPicture();
    wasSceneDrawn = false;
    // If the first camera leaves part of the canvas uncleared, an old picture would show through
    // there.
    if (cameras.empty() || !ClearsAll(*cameras.front())) {
        scene.ForgetPicture();
        ClearToBlack(drawn.Framebuffer);
    }
    for (Camera* camera : cameras)
        Console::Guard([&] { DrawCamera(*camera, drawn); }, [camera] { return camera->Describe(); });
    if (samples > 1) smooth->ResolveInto(whole.Framebuffer);
}

void Device::DrawCamera(Camera& camera, const Destination& whole) {
    // Both edges are rounded, not the size, so neighbours meet without a gap: two halves of 101
    // pixels become 51 and 50.
    const glm::ivec2 corner = glm::round(camera.Viewport.Position * Vec2(whole.Size));
    const Destination part{whole.Framebuffer, corner,
                           glm::ivec2(glm::round(camera.Viewport.Max() * Vec2(whole.Size))) - corner};
    if (part.Size.x <= 0 || part.Size.y <= 0) return;

    list.Collect(camera.Owner().Position());
    // One camera that drew its scene anew is enough for the frame not to count as kept.
    wasSceneDrawn |= scene.Draw(camera, list, part);
    Finish(camera, part);
}

void Device::Finish(Camera& camera, const Destination& part) {
    const auto* effect = camera.GetComponent<CameraEffect>();
    const bool hasEffect = effect && effect->IsShowing();
    if (hasEffect) (effects ? *effects : effects.emplace()).Draw(*effect, part);

    Overlay overlay(part.Size);
    camera.OnRendered(overlay);
    overlays.Draw(overlay, part);
    // An effect or a fade is now on top of the scene, so keeping this picture would apply it
    // twice.
    if (hasEffect || !overlay.Batches().empty()) scene.ForgetPicture();
}

}  // namespace engine::gl
