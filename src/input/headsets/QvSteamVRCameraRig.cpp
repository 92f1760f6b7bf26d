#include "input/headsets/QvSteamVRCameraRig.h"

#include "engine/Engine.h"
#include "engine/headset/Headset.h"
#include "input/hands/QvSteamVRControllerList.h"

namespace game {

ENGINE_REGISTER(QvSteamVRCameraRig);

void QvSteamVRCameraRig::Initialize() {
    engine::Headset::Current()->SetTrackingOrigin(engine::Headset::Origin::Floor);
    engine::Headset::OnRecenteredByPlayer.Add(this, &QvSteamVRCameraRig::ResetOrigin);
}

void QvSteamVRCameraRig::LateInitialize() {
    ControllerList->LateInitialize(*Space);
}

void QvSteamVRCameraRig::ResetOrigin() {
    const engine::TrackedPose head = engine::Headset::Current()->Head();
    const engine::TrackedPose feet{head.Position * engine::Vec3(1, 0, 1), head.Heading()};
    Space->Owner().SetLocalPosition(feet.Inverse().Position);
    Space->Owner().SetLocalRotation(feet.Inverse().Rotation);
}

}  // namespace game
