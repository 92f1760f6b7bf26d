#pragma once

#include "engine/math/Math.h"
#include "input/HeldPose.h"

namespace game {

class PointerControls;

/// Turns a drag into poses of the held object. The object trails the pointer, which gives it weight, and after the
/// drag it settles where the subclass says.
class DragRotation {
public:
    explicit DragRotation(const PointerControls& controls) : controls(controls) {}
    virtual ~DragRotation() = default;

    bool IsRotating() const { return isRotating; }

    virtual void Start(engine::Vec2 pointer, HeldPose current);
    /// The pose for this frame of a drag.
    HeldPose Update(engine::Vec2 pointer, HeldPose current, const TurnLimits& limits);
    virtual void Stop(HeldPose current);
    /// The pose for a frame without a drag. Ends one that was running.
    HeldPose Settle(HeldPose current, const TurnLimits& limits);
    /// Replaces the turn that settling has still to make.
    void SetRemaining(HeldPose turn) { remaining = turn; }
    /// Ends a drag and drops what was left of its turn: for when something else puts the object straight.
    void Forget();

private:
    /// Where the object comes to rest when it was heading for that pose.
    virtual HeldPose RestingPose(HeldPose heading, const TurnLimits& limits) const = 0;
    /// One frame's way towards the target.
    HeldPose Smooth(HeldPose current, const TurnLimits& limits);

    const PointerControls& controls;
    bool isRotating = false;
    HeldPose target;
    HeldPose remaining;
    engine::Vec2 lastPointer{0};
};

/// The object stays turned as it was left, and levels out.
class MouseRotation : public DragRotation {
public:
    using DragRotation::DragRotation;

private:
    HeldPose RestingPose(HeldPose heading, const TurnLimits&) const override { return {heading.Yaw, 0}; }
};

}  // namespace game
