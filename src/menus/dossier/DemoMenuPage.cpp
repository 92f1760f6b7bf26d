#include "menus/dossier/DemoMenuPage.h"

#include "engine/Engine.h"
#include "menus/dossier/MenuEntry.h"
#include "progress/DemoManager.h"

namespace game {
namespace {

constexpr std::string_view ALARM_CLOCK_TERM = "Dossier/disableAlarmClock";
constexpr std::string_view POST_GAME_ANIMATION_TERM = "Dossier/showPostGameAnimation";

DemoSettings& Demo() {
    return DemoManager::Instance().Settings;
}

}  // namespace

ENGINE_REGISTER(DemoMenuPage);

void DemoMenuPage::CreateEntries() {
    disableAlarmClockEntry = &AddEntry("DisableAlarmClock", SwitchTerm(ALARM_CLOCK_TERM, Demo().DisableAlarmClockSound),
                                       [this] { return ToggleAlarmClock(); });
    showPostGameAnimationEntry =
        &AddEntry("ShowPostGameAnimation", SwitchTerm(POST_GAME_ANIMATION_TERM, Demo().ShowPostGameAnimation),
                  [this] { return ToggleShowPostGameAnimation(); });
    AddBackEntry();
}

void DemoMenuPage::SaveSettings() {
    DemoManager::Instance().SaveDemoSettings();
}

bool DemoMenuPage::ToggleAlarmClock() {
    Log("ToggleAlarmClock");
    return Toggle(Demo().DisableAlarmClockSound, disableAlarmClockEntry, ALARM_CLOCK_TERM);
}

bool DemoMenuPage::ToggleShowPostGameAnimation() {
    Log("ToggleShowPostGameAnimation");
    return Toggle(Demo().ShowPostGameAnimation, showPostGameAnimationEntry, POST_GAME_ANIMATION_TERM);
}

bool DemoMenuPage::ToggleForgetLastGameSettings() {
    Log("ToggleForgetLastGameSettings");
    Demo().ForgetLastGameSettings = !Demo().ForgetLastGameSettings;
    NoteChange();
    return false;
}

bool DemoMenuPage::ToggleShowDemoInstructions() {
    Log("ToggleDemoInstructions");
    Demo().ShouldShowDemoInstruction = !Demo().ShouldShowDemoInstruction;
    NoteChange();
    return false;
}

bool DemoMenuPage::CycleCustomToC() {
    using enum DemoSettings::CustomTableOfContents;
    Log("CycleCustomToC");
    Demo().CustomToC = Demo().CustomToC == None ? Conference : None;
    NoteChange();
    return false;
}

}  // namespace game
