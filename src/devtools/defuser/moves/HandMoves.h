#pragma once

#include "devtools/defuser/moves/AimingMoves.h"
#include "engine/headset/Controller.h"

namespace game {

/// Plays with the hands of a simulated headset. The left one takes a thing and holds it up; the right one touches
/// what is to be pressed, or in a menu points at it. A hand reaches any part at once, so entering and leaving a module
/// only change what it aims at.
class HandMoves : public AimingMoves {
public:
    using AimingMoves::AimingMoves;
    ~HandMoves() override;

    Selectable* Selection() const override;
    FloatingHoldable* Held() const override;
    bool IsWithinReach(const Selectable& target) const override;
    engine::Task AimAt(const Selectable& target) override;
    engine::Task Select() override;
    engine::Task Continue() override;
    engine::Task SelectAndHold() override;
    engine::Task ReleaseHeldSelection() override;
    engine::Task LetGo() override;
    engine::Task Rotate(Direction direction) override;
    engine::Task ChangeToFace(const BombFace& targetFace) override;

private:
    Selectable* Grid() const override;
    /// Whether the node is in play, and on what the left hand holds; or on nothing, if that is empty.
    bool IsAtHand(const Selectable* node) const;

    engine::Task Take(engine::Ptr<Selectable> thing);
    /// Before the eyes, turned by `spin`.
    engine::Task HoldUp();
    engine::Task PutBack();
    engine::Task DropOnFloor();
    /// Moves the left hand, gently enough for its grip, until what it holds has this pose.
    engine::Task Carry(engine::TrackedPose goal);
    /// Ends with the trigger pulled, unless the target has gone.
    engine::Task TouchAndPress(engine::Ptr<Selectable> target);

    float spin = 0;  ///< degrees; 180 shows the rear face
};

}  // namespace game
