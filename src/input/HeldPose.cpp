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

}  // namespace game
