#include "input/AbstractControls.h"

#include "input/PlayerController.h"

namespace game {

void AbstractControls::AttachTo(PlayerController& player) {
    Owner().SetParent(&player.GetActiveCenterTransform());
    Owner().SetLocalPosition(engine::Vec3(0));
    Owner().SetLocalRotation(engine::NO_ROTATION);
}

}  // namespace game
