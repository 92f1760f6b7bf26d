#include "input/hands/ControllerBinding.h"

#include "engine/Engine.h"
#include "engine/headset/Headset.h"
#include "input/hands/QvTrackedController.h"

namespace game {

void ControllerBinding::OnStarted() {
    trackedController = &NeedComponent<QvTrackedController>();
    trackedController->OnGetAxis.Add(this, &ControllerBinding::GetAxis);
    trackedController->OnGetButtonState.Add(this, &ControllerBinding::GetButtonState);
    trackedController->OnHapticEvent.Add(this, &ControllerBinding::HandleHapticEvent);
}

const engine::Controller& ControllerBinding::ControllerOf(engine::Side side) {
    static const engine::Controller none;
    return engine::Headset::Current() ? engine::Headset::Current()->Hand(side) : none;
}

const engine::Controller& ControllerBinding::State() const {
    return ControllerOf(trackedController->Side());
}

void ControllerBinding::HandleHapticEvent(HapticType type, float intensity) {
    constexpr float FAINT = 0.2f, FIRM = 0.5f, VIOLENT = 0.85f;
    const auto [length, strength] = [&]() -> std::pair<float, float> {
        switch (type) {
            case HapticType::HoldableSelection: return {durations.HoldableSelection, FAINT};
            case HapticType::InteractiveSelection: return {durations.InteractSelection, FAINT};
            case HapticType::Grab: return {durations.Grab, FIRM};
            case HapticType::Breaking: return {durations.Breaking, FIRM};
            case HapticType::BreakEvent: return {durations.BreakForce, FIRM};
            case HapticType::Explosion: return {durations.Explosion, VIOLENT};
            default: return {durations.Interact, FIRM};
        }
    }();
    if (IsActiveAndEnabled() && State().IsConnected) StartTask(LongVibration(length, strength * intensity));
}

engine::Task ControllerBinding::LongVibration(float length, float strength) {
    for (float elapsed = 0; elapsed < length; elapsed += engine::Time::Delta()) {
        Vibrate(strength);
        co_await engine::NextFrame();
    }
    EndVibration();
}

}  // namespace game
