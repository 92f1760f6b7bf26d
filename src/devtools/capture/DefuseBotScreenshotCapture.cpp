#include "devtools/capture/DefuseBotScreenshotCapture.h"

#include <fmt/chrono.h>

#include "devtools/capture/Screenshots.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Scenes.h"
#include "flow/SceneManager.h"
#include "menus/screens/MenuManager.h"
#include "menus/screens/MenuScreen.h"
#include "platform/localization/Localization.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using engine::Camera;
using engine::Texture;

const engine::Logger captureLog("DefuseBotScreenshotCapture");

/// A camera that sees what another does, without its fades and effects, and draws only when it is told to.
class CameraCopy {
public:
    explicit CameraCopy(const Camera& original) {
        object.SetActive(false);
        object.SetPosition(original.Owner().Position());
        object.SetRotation(original.Owner().Rotation());
        Camera& copy = object.AddComponent<Camera>();
        boost::mp11::mp_for_each<boost::describe::describe_members<Camera, boost::describe::mod_public>>(
            [&](auto field) { copy.*field.pointer = original.*field.pointer; });
    }
    ~CameraCopy() { engine::Destroy(&object); }

    Camera& Get() const { return object.NeedComponent<Camera>(); }

private:
    engine::GameObject& object = engine::GameObject::Create("screenshotcam");
};

Texture CutOut(const Texture& whole, const engine::Rect& viewRect) {
    const engine::Vec2 wholeSize(whole.Width(), whole.Height());
    const glm::ivec2 corner(wholeSize * viewRect.Position), size(wholeSize * viewRect.Size);
    return whole.Cropped(corner.x, whole.Height() - corner.y - size.y, size.x, size.y);
}

void SwitchTo(const std::string& languageCode, bool initializeRules) {
    Localization::ChangeLanguageByLanguageCode(languageCode, /*savePlayerSettings=*/true);
    if (initializeRules) RuleManager::Instance().Initialize();
}

int CountFilesThatBeginWith(const fs::path& folder, const std::string& base) {
    std::error_code noFolder;
    int count = 0;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, noFolder))
        count += entry.is_regular_file() && entry.path().filename().string().starts_with(base);
    return count;
}

}  // namespace

void DefuseBotScreenshotCapture::Initialize() {
    if (std::exchange(isInitialized, true)) return;
    const std::time_t now = std::time(nullptr);
    screenshotsDir /= fmt::format("{:%Y%m%d}", *std::localtime(&now));
}

void DefuseBotScreenshotCapture::TakeScreenshot(const std::string& customFilename) {
    Initialize();
    const fs::path file = customFilename.empty() ? GetFilename() : fs::path(customFilename);
    captureLog.Info("Taking screenshot: {0}", file.string());
    engine::WriteFile(file, engine::Graphics::Screenshot().EncodePng(/*withAlpha=*/false));
}

void DefuseBotScreenshotCapture::TakeCroppedScreenshot(const ScreenshotRequest& request) {
    Initialize();
    const Camera* original = request.CameraToCopy ? request.CameraToCopy.Get() : Camera::Main();
    if (!original) throw std::logic_error("There is no camera to take a screenshot with");
    const CameraCopy camera(*original);
    Texture image =
        CutOut(Screenshots::Render(camera.Get(), request.RenderSize, request.Antialiasing), request.ViewRect);

    const bool isJpeg = ImageType == ImageTypeEnum::JPEG;
    if (TransparentBackground && !isJpeg) image.DivideByAlpha();
    const fs::path file = request.CustomFilename.empty() ? GetFilename() : fs::path(request.CustomFilename);
    captureLog.Info("Taking cropped screenshot: {0} ({1}x{2})", file.string(), image.Width(), image.Height());
    engine::WriteFile(file, isJpeg ? image.EncodeJpeg(JPEGQuality) : image.EncodePng(TransparentBackground));
}

void DefuseBotScreenshotCapture::TakeCroppedScreenshotAllLanguages(const ScreenshotRequest& request,
                                                                   bool initializeRules) {
    const std::string language = Localization::GetCurrentLanguageCode();
    std::exception_ptr failure;
    try {
        for (const std::string& code : Screenshots::Languages()) {
            SwitchTo(code, initializeRules);
            TakeInLanguage(request, code);
        }
    } catch (...) {
        failure = std::current_exception();
    }
    SwitchTo(language, initializeRules);
    if (failure) std::rethrow_exception(failure);
}

engine::Task DefuseBotScreenshotCapture::TakeCroppedScreenshotAllLanguagesRoutine(ScreenshotRequest request) {
    const std::string language = Localization::GetCurrentLanguageCode();
    const std::vector<std::string> codes = Screenshots::Languages();
    const float timeScale = std::exchange(engine::Time::Scale, 0);
    std::exception_ptr failure;
    try {
        for (const std::string& code : codes) {
            SwitchTo(code, /*initializeRules=*/true);
            co_await engine::EndOfFrame();
            if (Screenshots::ArePagesOnTheirWay()) {
                while (Screenshots::ArePagesOnTheirWay()) co_await engine::EndOfFrame();
                co_await engine::EndOfFrame();
            }
            TakeInLanguage(request, code);
        }
    } catch (...) {
        failure = std::current_exception();
    }
    engine::Time::Scale = timeScale;
    SwitchTo(language, /*initializeRules=*/true);
    if (failure) std::rethrow_exception(failure);
    co_await engine::EndOfFrame();
}

void DefuseBotScreenshotCapture::TakeInLanguage(ScreenshotRequest request, const std::string& languageCode) {
    request.CustomFilename = Screenshots::InLanguage(request.CustomFilename, languageCode);
    TakeCroppedScreenshot(request);
}

fs::path DefuseBotScreenshotCapture::GetFilename() const {
    std::string base =
        fmt::format("zandr-{0}-{1}", Localization::GetCurrentLanguageCode(), engine::Scenes::ActiveName());
    std::ranges::replace(base, '/', '-');
    if (SceneManager::Instance) base += "-" + engine::NameOf(SceneManager::Instance->CurrentState());
    if (const MenuScreen* screen = MenuManager::Instance ? MenuManager::Instance->CurrentScreen() : nullptr)
        base += fmt::format("-game.{}", screen->Class()->Name);
    return Screenshots::NextFree(screenshotsDir / base, CountFilesThatBeginWith(screenshotsDir, base));
}

}  // namespace game
