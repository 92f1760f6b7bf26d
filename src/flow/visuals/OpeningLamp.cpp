#include "flow/visuals/OpeningLamp.h"

#include "core/TimerComponent.h"
#include "core/interaction/FloatingHoldable.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/text/Text.h"
#include "input/QvInputManager.h"

namespace game {

ENGINE_REGISTER(OpeningLamp);

void OpeningLamp::OnStep() {
    const auto& timer = NeedComponentInParent<TimerComponent>();
    if (timer.IsActive) return Owner().SetActive(false);  // the room is lit
    const auto* holdable = GetComponentInParent<FloatingHoldable>();
    const bool isOutOfReach = holdable && !holdable->IsHeld() && !QvInputManager::IsMotionControlMode();
    const bool isInSight = timer.text->IsEnabled() && timer.Owner().Up().y > 0;
    NeedComponent<engine::Animator>().SetBool("Shines", isOutOfReach && isInSight);
}

}  // namespace game
