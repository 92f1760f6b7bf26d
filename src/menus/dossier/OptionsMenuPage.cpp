#include "menus/dossier/OptionsMenuPage.h"

#include "engine/Engine.h"
#include "input/QvInputManager.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "menus/dossier/MenuEntry.h"
#include "platform/services/AbstractServices.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

constexpr std::string_view LEADERBOARDS_TERM = "Dossier/showLeaderboards";
constexpr std::string_view SCANLINE_TERM = "Dossier/showScanline";
constexpr std::string_view ROTATION_UI_TERM = "Dossier/showRotationUI";

PlayerSettings& Options() {
    return PlayerSettingsManager::Instance().PlayerSettings();
}

}  // namespace

ENGINE_REGISTER(OptionsMenuPage);

void OptionsMenuPage::CreateEntries() {
    AddPageEntry("Sound", "Dossier/button_sound", MenuPageEnum::SoundMenu);
    if (AbstractServices::Instance().LeaderboardsSupported())
        showLeaderboardsEntry = &AddEntry("ShowLeaderboards", SwitchTerm(LEADERBOARDS_TERM, Options().ShowLeaderBoards),
                                          [this] { return ShowLeaderboards(); });
    if (QvInputManager::CurrentControlType() == ControlType::Touch) {
        showScanlineEntry = &AddEntry("ShowScanline", SwitchTerm(SCANLINE_TERM, Options().ShowScanline),
                                      [this] { return ToggleShowScanline(); });
        showRotationUIEntry = &AddEntry("ShowRotationUI", SwitchTerm(ROTATION_UI_TERM, Options().ShowRotationUI),
                                        [this] { return ToggleShowRotationUI(); });
    }
    AddPageEntry("Accessibility", "Dossier/button_accessibility", MenuPageEnum::AccessibilityMenu);
    AddPageEntry("Credits", "Dossier/button_credits", MenuPageEnum::CreditsMenu);
    AddBackEntry();
}

bool OptionsMenuPage::ShowLeaderboards() {
    return Toggle(Options().ShowLeaderBoards, showLeaderboardsEntry, LEADERBOARDS_TERM);
}

bool OptionsMenuPage::ToggleShowScanline() {
    Log("ToggleShowScanline");
    return Toggle(Options().ShowScanline, showScanlineEntry, SCANLINE_TERM);
}

bool OptionsMenuPage::ToggleShowRotationUI() {
    Log("ToggleShowRotationUI");
    return Toggle(Options().ShowRotationUI, showRotationUIEntry, ROTATION_UI_TERM);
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
