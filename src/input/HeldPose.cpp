#include "input/HeldPose.h"

#include "core/interaction/SelectableManager.h"

namespace game {

HeldPose HeldPose::Of(const SelectableManager& selection) {
    return {selection.GetZSpin(), selection.GetHeldObjectTiltEulerAngles().x};
}

void HeldPose::ApplyTo(SelectableManager& selection) const {
    const engine::Vec3 old = selection.GetHeldObjectTiltEulerAngles();
    const engine::Vec3 tilt(Pitch, old.y, old.z + (Yaw - selection.GetZSpin()));
    selection.SetZSpin(Yaw);
    selection.SetHeldObjectTiltEulerAngles(tilt);
    selection.SetControlsRotation(selection.GetBaseHeldObjectTransform()->Rotation() * engine::Euler(tilt));
}

void TurnLimits::KeepFaceInSight(const SelectableManager& selection) {
    constexpr float LEEWAY = 70;
    const float yaw = selection.GetZSpin();
    const bool isRear = selection.GetActiveFace() == FaceEnum::Rear;
    if (!isRear && yaw >= 100 && yaw <= 270) return;

    const float face = isRear ? 180 : yaw > 270 ? 360 : 0;
    MinYaw = face - LEEWAY;
    MaxYaw = face + LEEWAY;
}

HeldPose TurnLimits::Clamp(HeldPose pose) const {
    return {glm::clamp(pose.Yaw, MinYaw, MaxYaw), glm::clamp(pose.Pitch, -MaxPitch, MaxPitch)};
}

}  // namespace game
