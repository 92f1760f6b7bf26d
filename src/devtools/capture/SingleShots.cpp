#include "devtools/capture/SingleShots.h"

#include "devtools/capture/DefuseBotScreenshotCapture.h"
#include "devtools/capture/Screenshots.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/headset/Headset.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/assets/Texture.h"

namespace game {
namespace {

const engine::Logger hiResLog("CaptureScreenshot");

bool WasPadClicked() {
    const engine::Headset* headset = engine::Headset::Current();
    return headset && std::ranges::any_of(std::array{engine::Side::Left, engine::Side::Right}, [&](engine::Side side) {
               return headset->Hand(side).WentDown(engine::ControllerButton::PadClick);
           });
}

class BorrowedLens {
public:
    BorrowedLens(engine::Camera& camera, float fieldOfView)
        : camera(camera), own(std::exchange(camera.FieldOfView, fieldOfView)) {}
    ~BorrowedLens() { camera.FieldOfView = own; }

private:
    engine::Camera& camera;
    const float own;
};

}  // namespace

ENGINE_REGISTER(CaptureScreenshot);
ENGINE_REGISTER(QuickScreenshotTool);
ENGINE_REGISTER(ScreenshotSaver);
ENGINE_REGISTER(ScreenshotSaverWorker);

std::filesystem::path CaptureScreenshot::ScreenshotPath(int width, int height) {
    return Screenshots::NextFree(engine::Application::PersistentDataPath /
                                 fmt::format("HighResScreenshot_{0}x{1}_{2}", width, height, Screenshots::Timestamp()));
}

void CaptureScreenshot::OnLateStep() {
    if (!std::exchange(takeHiResShot, false) && !WasPadClicked()) return;
    engine::Camera& camera = NeedComponent<engine::Camera>();
    const BorrowedLens lens(camera, FieldOfView);
    const engine::Texture image = Screenshots::Render(camera, {resWidth, resHeight}, /*antialiasing=*/false);
    const std::filesystem::path file = ScreenshotPath(image.Width(), image.Height());
    hiResLog.Info(
        "Attempting to save screenshot to {0}. You can get this file by unplugging, re-plugging, and opening the phone "
        "in Windows Explorer and browsing to Android/data/com.orrindale.vantorel/files",
        file.string());
    engine::WriteFile(file, image.EncodePng(/*withAlpha=*/false));
}

void QuickScreenshotTool::OnCreated() {
    // Its scene may be loaded again, and one press is to give one picture.
    if (engine::World::FindComponent<QuickScreenshotTool>() != this) return engine::Destroy(this);
    engine::World::KeepAcrossScenes(Owner());
}

void QuickScreenshotTool::OnStep() {
    if (engine::Input::WentDown(engine::Key::P)) StartTask(Shoot());
}

engine::Task QuickScreenshotTool::Shoot() {
    co_await engine::EndOfFrame();
    DefuseBotScreenshotCapture().TakeScreenshot(Screenshots::NextFree("Screenshots/zandr-" + Screenshots::Timestamp()));
}

void ScreenshotSaver::RequestScreenshot(const std::string& path) {
    Owner().AddComponent<ScreenshotSaverWorker>([&](ScreenshotSaverWorker& worker) { worker.FilePath = path; });
}

engine::Task ScreenshotSaverWorker::Save() {
    const engine::Ptr camera = &NeedComponent<engine::Camera>();
    co_await engine::EndOfFrame();
    while (!camera->IsActiveAndEnabled()) co_await engine::EndOfFrame();
    const engine::Texture frame = Screenshots::Render(*camera, camera->PixelRect().Size, /*antialiasing=*/true);
    engine::WriteFile(FilePath, frame.EncodePng(/*withAlpha=*/false));
    engine::Destroy(this);
}

}  // namespace game
