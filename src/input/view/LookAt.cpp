#include "input/view/LookAt.h"

#include "engine/data/TypeOf.h"
#include "input/PlayerController.h"

namespace game {

ENGINE_REGISTER(LookAtOrigin);
ENGINE_REGISTER(LookAtPlayerCenterEye);

void LookAtOrigin::Look() {
    Owner().SetRotation(engine::LookRotation(-Owner().Position()) * engine::AngleAxis(180, engine::UP));
}

void LookAtPlayerCenterEye::OnLateStep() {
    if (const PlayerController* player = PlayerController::Current())
        Owner().SetRotation(engine::LookRotation(player->GetActiveCenterTransform().Position() - Owner().Position()));
}

}  // namespace game
