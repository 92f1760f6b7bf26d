#include "menus/dossier/GameplayMenuPage.h"

#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "input/QvInputManager.h"
#include "menus/dossier/CommonMenuUtil.h"
#include "menus/dossier/MenuEntry.h"
#include "progress/DemoManager.h"

namespace game {
namespace {

/// The bomb may go off while the page is open. The round is then on its way to the results.
bool IsRoundEnding() {
    return SceneManager::Instance->CurrentState() == SceneManager::State::Transitioning;
}

}  // namespace

ENGINE_REGISTER(GameplayMenuPage);

void GameplayMenuPage::CreateEntries() {
    AddPageEntry("Options", "Dossier/button_options", MenuPageEnum::OptionsMenu);
    AddPageEntry("DemoOptions", "Dossier/button_demoOptions", MenuPageEnum::DemoMenu);
    if (QvInputManager::IsMotionControlMode())
        AddEntry("ResetRoom", "Dossier/button_resetRoom", &CommonMenuUtil::ResetRoom);
    if (DemoManager::Instance().Settings.ShowRestartDemoLabels)
        returnToSetupEntry = &AddEntry("RestartDemo", "Dossier/button_restartDemo",
                                       [] { return !IsRoundEnding() && CommonMenuUtil::RestartDemo(); });
    else
        returnToSetupEntry =
            &AddEntry("ReturnToSetupRoom", "Dossier/button_returnToSetupRoom", [this] { return ReturnToSetupRoom(); });
}

void GameplayMenuPage::Show(float titleTypeDelay, bool playSound) {
    const SceneManager* scene = SceneManager::Instance;
    returnToSetupEntry->IsHidden = !scene || scene->CurrentState() != SceneManager::State::Gameplay;
    RefreshLayout();
    MenuPage::Show(titleTypeDelay, playSound);
}

bool GameplayMenuPage::ReturnToSetupRoom() const {
    if (IsRoundEnding()) return false;
    Log("ReturnToSetupRoom");
    SceneManager& scene = *SceneManager::Instance;
    if (scene.GameplayState) scene.GameplayState->ExitState();
    scene.ReturnToSetupState();
    return true;
}

}  // namespace game
