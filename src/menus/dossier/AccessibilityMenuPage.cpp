#include "menus/dossier/AccessibilityMenuPage.h"

#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/SetupState.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "menus/dossier/MenuEntry.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

bool& UnlockAllSetting() {
    return PlayerSettingsManager::Instance().PlayerSettings().AccessibilitySettings.UnlockAllMissions;
}

}  // namespace

ENGINE_REGISTER(AccessibilityMenuPage);

void AccessibilityMenuPage::CreateEntries() {
    AddPageEntry("FreeplayVetos", "Dossier/label_accessibilityVetos", MenuPageEnum::FreeplayVetosMenu);
    unlockAllMissionsEntry = &AddEntry("UnlockAllMissions", "", [this] { return UnlockAllMissions(); });
    AddBackEntry();
}

void AccessibilityMenuPage::UpdateText() {
    unlockAllMissionsEntry->SetTerm(SwitchTerm("Dossier/unlockallmissions", UnlockAllSetting()));
}

bool AccessibilityMenuPage::UnlockAllMissions() {
    return Toggle(UnlockAllSetting());
}

void AccessibilityMenuPage::SaveSettings() {
    MenuPage::SaveSettings();
    MissionManager::Instance().UpdateSectionUnlocks();

    const SetupState* setup = SceneManager::Instance ? SceneManager::Instance->SetupState.Get() : nullptr;
    const BombBinder* binder = setup && setup->Room ? setup->Room->BombBinder.Get() : nullptr;
    if (binder) binder->MissionTableOfContentsPageManager->ForceFullRefresh();
}

}  // namespace game
