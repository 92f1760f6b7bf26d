// How the defuser takes a picture.

#include "core/interaction/Highlightable.h"
#include "devtools/defuser/DefuseBot.h"
#include "devtools/testing/TestManager.h"
#include "engine/Engine.h"
#include "platform/localization/Localization.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

class HiddenTestOverlay {
public:
    ~HiddenTestOverlay() {
        if (wasShown && TestManager::Instance) TestManager::Instance->DrawOnGUI = true;
    }

private:
    const bool wasShown = TestManager::Instance && std::exchange(TestManager::Instance->DrawOnGUI, false);
};

}  // namespace

engine::Task DefuseBot::TakeScreenshot(ScreenshotRequest request, bool disableHighlights, bool allLanguages) {
    const HiddenTestOverlay hidden;
    if (disableHighlights)
        for (Highlightable* highlight : engine::World::FindComponents<Highlightable>()) highlight->Off();
    co_await engine::EndOfFrame();
    if (!allLanguages) co_return ScreenshotCapture.TakeCroppedScreenshot(request);

    Localization::ChangeLanguageByLanguageCode("en", /*savePlayerSettings=*/true);
    RuleManager::Instance().Initialize();
    co_await ScreenshotCapture.TakeCroppedScreenshotAllLanguagesRoutine(request);
}

}  // namespace game
