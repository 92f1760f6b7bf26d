#include "input/view/FixedCameraRig.h"

#include "core/interaction/HoldableTarget.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "flow/SceneManager.h"
#include "flow/rooms/Room.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::GameObject;
using engine::Vec3;

/// The share of a zoom's time for which it counts as running.
constexpr float ZOOMING_SHARE = 0.9f;

GameObject* RoomCamera() {
    const Room* room = SceneManager::Instance ? SceneManager::Instance->CurrentRoom() : nullptr;
    return room ? room->CameraAnimator.Get() : nullptr;
}

}  // namespace

ENGINE_REGISTER(WideView);
ENGINE_REGISTER(FixedCameraRig);

void FixedCameraRig::Initialize() {
    CenterCamera->SetEnabled(true);
    FitLensToWindow();
    if (!NonVROrthoCameraTemplate) return;
    const Vec3 place(0, 0, -0.1f - NonVROrthoCameraTemplate->Near);
    nonVROrthoCamera = &engine::Instantiate(NonVROrthoCameraTemplate->Owner(), place, engine::NO_ROTATION);
    nonVROrthoCamera->NeedComponent<engine::Camera>().IsMain = false;
    engine::World::KeepAcrossScenes(*nonVROrthoCamera);
    nonVROrthoCamera->SetActive(Owner().IsActiveInHierarchy());
}

void FixedCameraRig::OnDisabled() {
    SwitchOrthogonalCameraWithRig(false);
    StopZoom();
}

void FixedCameraRig::OnDestroyed() {
    engine::Destroy(nonVROrthoCamera);
}

GameObject& FixedCameraRig::GetActiveCenterTransform() const {
    return CenterCamera->Owner();
}

engine::Camera& FixedCameraRig::GetMainCamera() const {
    return *CenterCamera;
}

void FixedCameraRig::Reset() {
    StopZoom();
    zoomLevel = zoomTarget = 0;
    Owner().SetPosition(Vec3(0));
    AnimationRotationControl->SetLocalRotation(engine::NO_ROTATION);
}

// Late, so that the view is where this frame's animation has put it.
void FixedCameraRig::OnLateStep() {
    FollowRoom();
    FitLensToWindow();
}

void FixedCameraRig::FollowRoom() {
    const GameObject* anchor = RoomCamera();
    if (!anchor) return;
    Owner().SetPosition(anchor->Position() + anchor->Forward() * zoomLevel);
    AnimationRotationControl->SetLocalRotation(anchor->LocalRotation());
}

void FixedCameraRig::FitLensToWindow() const {
    const GameObject* anchor = RoomCamera();
    const WideView* view = anchor ? anchor->GetComponent<WideView>() : nullptr;
    const float narrowest = std::max(NarrowestAspect, view ? view->NarrowestAspect : 0);
    const float widening = std::max(narrowest / CenterCamera->Aspect(), 1.0f);
    CenterCamera->FieldOfView = 2 * glm::degrees(std::atan(std::tan(glm::radians(FieldOfView / 2)) * widening));
}

void FixedCameraRig::Rotate(float horizontalValue, float verticalValue) {
    if (!AllowGlance) return;
    YawControl->SetLocalEulerAngles({0, MaxRotationDegrees * horizontalValue, 0});
    PitchControl->SetLocalEulerAngles({MaxRotationDegrees * verticalValue, 0, 0});
}

void FixedCameraRig::MoveToHoldableTarget(const HoldableTarget& target) {
    SelectPose(target.AnimationIndex);
}

void FixedCameraRig::SelectPose(int index) const {
    const GameObject* anchor = RoomCamera();
    if (!anchor || !anchor->IsActiveInHierarchy()) return;
    if (auto* animator = anchor->GetComponent<engine::Animator>()) animator->SetInteger("Holdable", index);
}

void FixedCameraRig::SetZoomLevel(float zoom, bool fastZoom) {
    if (engine::Approximately(zoom, zoomTarget)) return;
    StopZoom();
    zoomTarget = zoom;
    const float seconds = std::abs(zoomTarget - zoomLevel) / (fastZoom ? FastZoomSpeed : NormalZoomSpeed);
    zoomTween = engine::Tween::Value(*this, zoomLevel, zoomTarget, seconds, [this](float level) {
                    zoomLevel = level;
                }).Eased(engine::Ease::InOutCubic);
    zoomingUntil = engine::Time::Now() + ZOOMING_SHARE * seconds;
}

bool FixedCameraRig::IsZooming() const {
    return engine::Time::Now() < zoomingUntil;
}

void FixedCameraRig::StopZoom() {
    zoomTween.Cancel();
    zoomingUntil = 0;
}

void FixedCameraRig::EnableOrthogonalCamera(bool enable) {
    if (nonVROrthoCamera && AbstractPlatformUtil::Instance().ShouldDisableOrthogonalCamera())
        nonVROrthoCamera->SetActive(enable);
}

void FixedCameraRig::SwitchOrthogonalCameraWithRig(bool enable) const {
    if (nonVROrthoCamera && !AbstractPlatformUtil::Instance().ShouldDisableOrthogonalCamera())
        nonVROrthoCamera->SetActive(enable);
}

}  // namespace game
