#include "modules/button/HoldTimer.h"

#include "engine/time/Time.h"
#include "modules/parts/Punch.h"

namespace game {
namespace {

constexpr float PRESS_AMPLITUDE = 0.5f;
constexpr float RELEASE_AMPLITUDE = -0.35f;
constexpr float LONG_HOLD_SECONDS = 1;

}  // namespace

void HoldTimer::Press(const engine::GameObject& module) {
    heldDuration = 0;
    Punch(module, HapticType::ButtonHold, PRESS_AMPLITUDE);
}

bool HoldTimer::Step() {
    if (!heldDuration) return false;
    const bool becomesHold = !isHolding && *heldDuration > PRESS_THRESHOLD;
    if (becomesHold) isHolding = true;
    *heldDuration += engine::Time::Delta();
    return becomesHold;
}

void HoldTimer::Release(const engine::GameObject& module) const {
    if (heldDuration > LONG_HOLD_SECONDS) Punch(module, HapticType::ButtonRelease, RELEASE_AMPLITUDE);
}

}  // namespace game
