#include "input/pointer/TouchRotation.h"

#include "core/interaction/InteractionHint.h"

namespace game {

void TouchRotation::Start(engine::Vec2 pointer, HeldPose current) {
    DragRotation::Start(pointer, current);
    InteractionHint::Instance().StopHint();
    InteractionHint::Instance().DisableHints();
    OnFreeRotate(true);
}

void TouchRotation::Stop(HeldPose current) {
    DragRotation::Stop(current);
    OnFreeRotate(false);
    InteractionHint::Instance().EnableHints();
}

HeldPose TouchRotation::RestingPose(HeldPose heading, const TurnLimits& limits) const {
    HeldPose rest{std::nearbyint(heading.Yaw / 180) * 180, 0};
    const float fromFace = heading.Yaw - rest.Yaw;
    if (std::abs(fromFace) >= YAW_FACE_SNAP_THRESHOLD) rest.Yaw += std::copysign(90.0f, fromFace);

    const float sign = limits.ReversePitch ? -1 : 1;
    if (std::abs(heading.Pitch) >= PITCH_FACE_SNAP_THRESHOLD)
        rest.Pitch = sign * (sign * heading.Pitch > 0 ? SNAP_PITCH : SNAP_PITCH_NEG);
    return rest;
}

}  // namespace game
