#include "menus/diagrams/TutorialController.h"

#include "engine/Engine.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"

namespace game {

ENGINE_REGISTER(DaydreamTutorialController);

void DaydreamTutorialController::OnStarted() {
    const QvInputManager* input = QvInputManager::Instance;
    const AbstractControls* remote = input ? input->Scheme(ControlType::ThreeDOF) : nullptr;
    PlayerController* player = PlayerController::Current();
    if (remote && player) player->TutorialController = remote->GetComponent<DaydreamTutorialController>();
}

}  // namespace game
