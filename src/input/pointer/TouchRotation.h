#pragma once

#include "engine/scene/Event.h"
#include "input/pointer/DragRotation.h"

namespace game {

/// Under a finger the held object turns freely; let go, it settles with a face or an edge to the player.
class TouchRotation : public DragRotation {
public:
    // The top and the bottom rest short of square to the player, so that a strip of the face stays in sight.
    static constexpr float SNAP_PITCH = 70;
    static constexpr float SNAP_PITCH_NEG = -80;
    // Degrees from a face within which the object falls back to it.
    static constexpr float PITCH_FACE_SNAP_THRESHOLD = 63;
    static constexpr float YAW_FACE_SNAP_THRESHOLD = 70;

    engine::Event<void(bool freeRotating)> OnFreeRotate;

    using DragRotation::DragRotation;

    bool FreeRotating() const { return IsRotating(); }
    void Start(engine::Vec2 pointer, HeldPose current) override;
    void Stop(HeldPose current) override;

private:
    HeldPose RestingPose(HeldPose heading, const TurnLimits& limits) const override;
};

}  // namespace game
