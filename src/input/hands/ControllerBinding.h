#pragma once

#include "engine/headset/Controller.h"
#include "input/AbstractHapticUtil.h"
#include "mods/api/JxHoldable.h"

namespace game {

class QvTrackedController;

/// Base of what ties one make of controller to the `QvTrackedController` beside it.
class ControllerBinding : public engine::Component {
public:
    /// Seconds.
    struct HapticDurations {
        float Interact, Grab, InteractSelection, HoldableSelection, Breaking, BreakForce, Explosion;
    };

    virtual float GetAxis(JxHoldable::AxisEnum axis) const = 0;
    virtual bool GetButtonState(JxHoldable::ButtonEnum button) const = 0;
    void HandleHapticEvent(HapticType type, float intensity);

    /// Without a headset, one that is switched off.
    static const engine::Controller& ControllerOf(engine::Side side);

protected:
    explicit ControllerBinding(HapticDurations durations) : durations(durations) {}

    void OnStarted() override;
    const engine::Controller& State() const;

    /// For one frame.
    virtual void Vibrate(float strength) = 0;
    virtual void EndVibration() {}

    engine::Ptr<QvTrackedController> trackedController;

private:
    /// Several may run at once.
    engine::Task LongVibration(float length, float strength);

    HapticDurations durations;

    BOOST_DESCRIBE_CLASS(ControllerBinding, (engine::Component), (), (), ())
};

}  // namespace game
