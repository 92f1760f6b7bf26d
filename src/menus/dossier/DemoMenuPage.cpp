#include "menus/dossier/DemoMenuPage.h"

#include "engine/Engine.h"
#include "menus/dossier/MenuEntry.h"
#include "progress/DemoManager.h"

namespace game {
namespace {

DemoSettings& Demo() {
    return DemoManager::Instance().Settings;
}

}  // namespace

ENGINE_REGISTER(DemoMenuPage);

void DemoMenuPage::CreateEntries() {
    disableAlarmClockEntry = &AddEntry("DisableAlarmClock", "", [this] { return ToggleAlarmClock(); });
    showPostGameAnimationEntry =
        &AddEntry("ShowPostGameAnimation", "", [this] { return ToggleShowPostGameAnimation(); });
    AddBackEntry();
}

void DemoMenuPage::UpdateText() {
    disableAlarmClockEntry->SetTerm(SwitchTerm("Dossier/disableAlarmClock", Demo().DisableAlarmClockSound));
    showPostGameAnimationEntry->SetTerm(SwitchTerm("Dossier/showPostGameAnimation", Demo().ShowPostGameAnimation));
}

void DemoMenuPage::SaveSettings() {
    DemoManager::Instance().SaveDemoSettings();
}

bool DemoMenuPage::ToggleAlarmClock() {
    Log("ToggleAlarmClock");
    return Toggle(Demo().DisableAlarmClockSound);
}

bool DemoMenuPage::ToggleShowPostGameAnimation() {
    Log("ToggleShowPostGameAnimation");
    return Toggle(Demo().ShowPostGameAnimation);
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
