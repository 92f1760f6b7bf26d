#include "modules/simon/SimonButton.h"

#include "engine/Engine.h"
#include "engine/animation/Animator.h"

namespace game {

ENGINE_REGISTER(SimonButton);

SimonButton::SimonButton() {
    haptic = HapticType::SimonButton;
    clicks = false;
}

void SimonButton::Glow() {
    NeedComponent<engine::Animator>().SetTrigger("Flash");
}

}  // namespace game
