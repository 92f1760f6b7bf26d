#include "input/AbstractControls.h"

#include "input/PlayerController.h"

namespace game {

void AbstractControls::AttachTo(PlayerController& player) {
    AbstractCameraRig::Mount(*this, player.GetActiveCenterTransform());
}

}  // namespace game
