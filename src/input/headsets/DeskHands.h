#pragma once

#include <optional>

#include "engine/headset/Controller.h"
#include "engine/scene/Component.h"

namespace game {

class FloatingHoldable;

/// Two hands for one mouse. The right one keeps its tip on what is under the pointer. The left one fetches a thing,
/// holds it up before the eyes, turns it and puts it back.
class DeskHands : public engine::Component {
public:
    /// Once a frame.
    void Move();

private:
    void MovePointingHand();
    void MoveHoldingHand();
    /// Notes what the left hand holds, however it came to it.
    void FindHeld();
    void TurnHeld();
    /// One frame's way of the left hand, such that `carried`, which is told from the hand, comes to the goal.
    /// Answers whether it is there.
    static bool Carry(const engine::TrackedPose& carried, const engine::TrackedPose& goal);
    /// It gives up where something is in the way.
    static engine::Task CarryTo(engine::TrackedPose carried, engine::TrackedPose goal);
    engine::Task Fetch(engine::Ptr<FloatingHoldable> thing);
    engine::Task PutBack();

    float pointingDistance = 1;  ///< from the eyes
    float reach = 0;             ///< from the elbow
    engine::Ptr<FloatingHoldable> held;
    engine::TrackedPose heldFromHand;  ///< of its middle
    engine::Quat heldTurn = engine::NO_ROTATION;
    float heldDistance = 0;
    bool isOnErrand = false;

    BOOST_DESCRIBE_CLASS(DeskHands, (engine::Component), (), (), ())
};

}  // namespace game
