#include "core/needy/NeedyActivationUI.h"

#include "engine/animation/Animator.h"
#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(NeedyActivationUI);

void NeedyActivationUI::PlayNeedyActivationAnimation() {
    NeedyActivationAnimator->Play("NeedyActivation");
}

}  // namespace game
