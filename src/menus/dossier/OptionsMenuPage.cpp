#include "menus/dossier/OptionsMenuPage.h"

#include "engine/Engine.h"
#include "input/QvInputManager.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "menus/dossier/MenuEntry.h"
#include "platform/services/AbstractServices.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

PlayerSettings& Options() {
    return PlayerSettingsManager::Instance().PlayerSettings();
}

}  // namespace

ENGINE_REGISTER(OptionsMenuPage);

void OptionsMenuPage::CreateEntries() {
    AddPageEntry("Sound", "Dossier/button_sound", MenuPageEnum::SoundMenu);
    if (AbstractServices::Instance().LeaderboardsSupported())
        showLeaderboardsEntry = &AddEntry("ShowLeaderboards", "", [this] { return ShowLeaderboards(); });
    if (QvInputManager::CurrentControlType() == ControlType::Touch) {
        showScanlineEntry = &AddEntry("ShowScanline", "", [this] { return ToggleShowScanline(); });
        showRotationUIEntry = &AddEntry("ShowRotationUI", "", [this] { return ToggleShowRotationUI(); });
    }
    AddPageEntry("Accessibility", "Dossier/button_accessibility", MenuPageEnum::AccessibilityMenu);
    AddPageEntry("Credits", "Dossier/button_credits", MenuPageEnum::CreditsMenu);
    AddBackEntry();
}

void OptionsMenuPage::UpdateText() {
    const auto tell = [](MenuEntry* entry, std::string_view termStem, bool isOn) {
        if (entry) entry->SetTerm(SwitchTerm(termStem, isOn));
    };
    tell(showLeaderboardsEntry, "Dossier/showLeaderboards", Options().ShowLeaderBoards);
    tell(showScanlineEntry, "Dossier/showScanline", Options().ShowScanline);
    tell(showRotationUIEntry, "Dossier/showRotationUI", Options().ShowRotationUI);
}

bool OptionsMenuPage::ShowLeaderboards() {
    return Toggle(Options().ShowLeaderBoards);
}

bool OptionsMenuPage::ToggleShowScanline() {
    Log("ToggleShowScanline");
    return Toggle(Options().ShowScanline);
}

bool OptionsMenuPage::ToggleShowRotationUI() {
    Log("ToggleShowRotationUI");
    return Toggle(Options().ShowRotationUI);
}

bool OptionsMenuPage::ToggleVibration() {
    Log("ToggleVibration");
    Options().RumbleEnabled = !Options().RumbleEnabled;
    if (Options().RumbleEnabled)
        QvInputManager::Instance->Vibrate(HapticType::SettingsToggle, 1);
    else
        QvInputManager::Instance->StopVibrate();
    NoteChange();
    return false;
}

bool OptionsMenuPage::ToggleTouchpadInvert() {
    Log("TouchpadInvert");
    Options().TouchpadInvert = !Options().TouchpadInvert;
    NoteChange();
    return false;
}

bool OptionsMenuPage::StreamMirror() {
    using enum SecondScreenModeEnum;
    Options().SecondScreenMode = Options().SecondScreenMode == MirroredVR ? InteractiveManual : MirroredVR;
    if (SecondScreenManager::Instance) SecondScreenManager::Instance->SwitchMode(Options().SecondScreenMode);
    NoteChange();
    return false;
}

}  // namespace game
