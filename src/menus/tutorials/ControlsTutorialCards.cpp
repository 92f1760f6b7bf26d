#include "menus/tutorials/ControlsTutorialCards.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "flow/SceneManager.h"
#include "flow/states/UnlockState.h"
#include "menus/screens/MenuManager.h"
#include "platform/localization/Localization.h"
#include "progress/ProgressionManager.h"
#include "progress/missions/MissionManager.h"

namespace game {

ENGINE_REGISTER(ControlsTutorialIntro);
ENGINE_REGISTER(ControlsTutorialComplete);

void ControlsTutorialIntro::OnCreated() {
    OnPress(*Buttons().Children.at(0), [this] { Next(); });
}

void ControlsTutorialIntro::Next() {
    ParentMenuManager().TransitionToScreen(MenuManager::ScreenType::ControlsTutorialScreen,
                                           MenuManager::TransitionType::Swap);
}

void ControlsTutorialComplete::OnCreated() {
    OnPress(*Buttons().Children.at(0), [this] { Finish(); });
    Localization::SetTerm("ControlsTutorial/CompleteTextNonVR", *NonVRText);
}

void ControlsTutorialComplete::Finish() {
    ReleaseSelection();
    ProgressionManager::Instance().RecordHasCompletedControlsTutorial();
    ProgressionManager::Instance().RecordBeatMission(MissionManager::CONTROLS_TUTORIAL_MISSION_ID);
    SceneManager::Instance->UnlockState->ExitTransition();
}

}  // namespace game
