#include "input/PlayerController.h"

#include "core/interaction/HoldableTarget.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/ScreenFaderUtil.h"
#include "input/AbstractVRDevice.h"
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

engine::Quat PlayerController::ResetInspectRotation() {
    return AbstractPlatformUtil::Instance().ResetInspectRotation();
}

void PlayerController::FadeAndRecenterCamera() {
    if (!AbstractPlatformUtil::Instance().IsVRMode() || std::exchange(isResettingOrientation, true)) return;
    ScreenFaderUtil::CosmeticFader().FadeToBlack(RESET_ORIENTATION_FADE_TIME, /*hold=*/true, [this] {
        AbstractVRDevice::Instance().RecenterGameCamera();
        StartTask(FadeInAfter(AbstractVRDevice::Instance().GetDeviceResetOrientationTime()));
    });
}

void PlayerController::FadeInAfterDeviceInitialization() {
    if (!AbstractPlatformUtil::Instance().IsVRMode()) return;
    isResettingOrientation = false;
    ScreenFaderUtil::CosmeticFader().FadeToBlack(
        0, /*hold=*/true, [this] { StartTask(FadeInAfter(AbstractPlatformUtil::Instance().GetDelayVRFadeInTime())); });
}

engine::Task PlayerController::FadeInAfter(float seconds) {
    co_await engine::Seconds(seconds);
    ScreenFaderUtil::CosmeticFader().FadeIn(engine::BLACK, RESET_ORIENTATION_FADE_TIME, /*hold=*/false,
                                            [this] { isResettingOrientation = false; });
}

}  // namespace game
