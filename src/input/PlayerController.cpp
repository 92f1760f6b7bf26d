#include "input/PlayerController.h"

#include "core/interaction/HoldableTarget.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(PlayerController);

PlayerController* PlayerController::Current() {
    const SceneManager* scene = SceneManager::Instance;
    return scene && scene->PlayerController ? scene->PlayerController
                                            : AbstractPlatformUtil::Instance().PlayerController;
}

void PlayerController::SetCameraRig(AbstractCameraRig& rig) {
    if (CameraRig) CameraRig->Owner().SetActive(false);
    CameraRig = &rig;
    rig.Owner().SetParent(&Owner());
    rig.Owner().SetLocalPosition(rig.GetOffset());
    rig.Owner().SetActive(true);
    rig.Initialize();
}

void PlayerController::SetPosition(engine::Vec3 position, bool isMenu) {
    if (CameraRig) CameraRig->PositionUpdated(isMenu);
    startPosition = position;
    ResetView();
}

void PlayerController::ResetView() {
    Owner().SetPosition(startPosition);
    if (!CameraRig) return;
    CameraRig->Owner().SetActive(true);
    CameraRig->Reset();
}

void PlayerController::RotateCamera(float horizontalValue, float verticalValue) {
    if (CameraRig) CameraRig->Rotate(horizontalValue, verticalValue);
}

void PlayerController::MoveCameraToHoldableTarget(const HoldableTarget* target) {
    if (CameraRig && target) CameraRig->MoveToHoldableTarget(*target);
}

void PlayerController::MoveCameraToDefault() {
    if (CameraRig) CameraRig->MoveToDefault();
}

}  // namespace game
