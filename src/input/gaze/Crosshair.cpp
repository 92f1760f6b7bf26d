#include "input/gaze/Crosshair.h"

#include "core/interaction/Layers.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "engine/time/Tween.h"
#include "input/Approach.h"
#include "input/CrosshairOccluder.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/gaze/GazeTracker.h"
#include "input/gaze/LaserPointer.h"

namespace game {
namespace {

constexpr float DISTANCE_OF_MAX_SCALE = 10;

bool HidesCrosshair(const engine::Collider& collider) {
    const auto* occluder = collider.GetComponent<CrosshairOccluder>();
    return occluder && occluder->HideCrosshair && QvInputManager::CurrentControlType() != ControlType::ThreeDOF;
}

}  // namespace

ENGINE_REGISTER(Crosshair);
ENGINE_REGISTER(ThreeDOFCrosshair);

std::optional<engine::RaycastHit> Crosshair::SurfaceAlong(const engine::Ray& ray) {
    return engine::Physics::Raycast(ray, GazeTracker::RAY_LENGTH,
                                    engine::MaskOf(layers::INTERACTIVE) | engine::MaskOf(layers::CROSSHAIR_SURFACE));
}

void Crosshair::OnCreated() {
    NeedComponent<engine::Renderer>().SetMaterial(HitMaterial);
    SetAlpha(0);
}

void Crosshair::OnDisabled() {
    engine::Tween::CancelAll(Owner());
    currentRenderMode = CrosshairModeEnum::FadeOut;
    SetAlpha(0);
}

void Crosshair::OnLateStep() {
    const PlayerController* player = PlayerController::Current();
    if (!player || !player->CameraRig) return;
    const auto hit = SurfaceAlong(GazeTracker->Ray());
    if (hit) {
        lastHitDistance = hit->Distance;
        if (std::abs(lastHitDistance - currentDistance) > MaxDistanceToLerpCrosshair) currentDistance = lastHitDistance;
    }
    currentDistance = Approach(currentDistance, lastHitDistance, CrosshairLerpSpeed);
    Place(player->GetActiveCenterTransform());
    SetMode(hit && !HidesCrosshair(*hit->Collider) ? CrosshairModeEnum::Hit : CrosshairModeEnum::FadeOut);
}

void Crosshair::Place(const engine::GameObject& eye) {
    const engine::Vec3 position = GazeTracker->Ray().At(currentDistance) - eye.Forward() * offsetFromObjects;
    const float share = glm::distance(position, eye.Position()) / DISTANCE_OF_MAX_SCALE;
    Owner().SetPosition(position);
    Owner().SetRotation(eye.Rotation());
    Owner().SetLocalScale(engine::Vec3(engine::Lerp(MinScale, MaxScale, share)));
}

void Crosshair::SetMode(CrosshairModeEnum mode) {
    if (std::exchange(currentRenderMode, mode) == mode) return;
    engine::Tween::CancelAll(Owner());
    SetAlpha(1);
    if (mode == CrosshairModeEnum::FadeOut)
        engine::Tween::Value(*this, 1, 0, FadeOutTime, [this](float alpha) { SetAlpha(alpha); });
}

void Crosshair::SetAlpha(float alpha) const {
    auto* renderer = GetComponent<engine::Renderer>();
    if (!renderer) return;  // it is being destroyed
    renderer->Tint.A = alpha;
    renderer->SetEnabled(alpha > 0);
}

void ThreeDOFCrosshair::OnLateStep() {
    Crosshair::OnLateStep();
    LaserPointer->OnIntersectionUpdated(Owner().Position(), Mode() == CrosshairModeEnum::Hit);
}

}  // namespace game
