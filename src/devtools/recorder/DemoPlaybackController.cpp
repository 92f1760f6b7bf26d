/*
 * Moves an object through recorded poses in two halves: the physics step picks the pose for the
 * manager's current tick, and either applies it at once or leaves it as the target that OnStep
 * eases towards. For a head, starting playback also switches off the player's own camera and
 * tracking, puts a demo camera below the object and points the rig at it. Destruction undoes that
 * takeover.
 */
#include "devtools/recorder/DemoPlaybackController.h"

#include "devtools/recorder/DemoRecorderManager.h"
#include "engine/Engine.h"
#include "engine/headset/TrackingSpace.h"
#include "engine/render/Camera.h"
#include "input/view/FixedCameraRig.h"

namespace game {
namespace {

using engine::Vec3;

constexpr float MOST_METRES_PER_SECOND = 10;

/// One step of a critically damped spring, which pulls no harder than the greatest speed allows.
Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothingTime, float seconds) {
    // Keeps the division below finite when the smoothing time is set to zero.
    smoothingTime = std::max(smoothingTime, 0.0001f);
    const float omega = 2 / smoothingTime, decay = std::exp(-omega * seconds);
    // The speed is capped by bringing the goal nearer: with a smoothing time of 0.3 it lies at
    // most 3 metres away, however far off the target is.
    const Vec3 goal = engine::MoveTowards(from, to, MOST_METRES_PER_SECOND * smoothingTime);
    const Vec3 away = from - goal, drift = (velocity + omega * away) * seconds;
    velocity = (velocity - omega * drift) * decay;
    const Vec3 next = goal + (away + drift) * decay;
    // The product turns positive once the new position lies beyond the target, seen from where the
    // step began.
    if (glm::dot(to - from, next - to) <= 0) return next;
    velocity = Vec3(0);  // it would overshoot
    return to;
}

}  // namespace

void DemoPlaybackController::OnCreated() {
    // Until a recorded pose is taken, smoothing aims at the object's own pose and so leaves it
    // where it is.
    target = {Owner().Position(), Owner().Rotation()};
}

void DemoPlaybackController::StartPlayback(DemoRecorderManager& demo) {
    manager = &demo;
    // Testing demoCamera keeps a second start from saving the already changed pose and glance
    // setting over the player's own.
    if (Data.DataType == DemoRecorderData::DataTypeEnum::HMD && !demoCamera) RemoveExistingCameraControls();
    State = PlaybackStateEnum::Playing;
}

std::string DemoPlaybackController::ToString() const {
    return fmt::format("{0} [{1}]", Name(), engine::NameOf(State));
}

void DemoPlaybackController::RemoveExistingCameraControls() {
    localPoseBefore = {Owner().LocalPosition(), Owner().LocalRotation()};
    SwitchOwnCameraControls(false);
    demoCamera =
        &engine::Instantiate(engine::Templates::Get("dev/DemoCamera"), &Owner()).NeedComponent<engine::Camera>();
    rig = GetComponentInParent<FixedCameraRig>();
    if (!rig) return;
    rig->CenterCamera = demoCamera;
    didAllowGlance = std::exchange(rig->AllowGlance, false);
}

// They are switched off and not destroyed: the rest of the game goes on asking the rig where the player is.
void DemoPlaybackController::SwitchOwnCameraControls(bool enabled) const {
    if (auto* space = GetComponentInParent<engine::TrackingSpace>()) space->SetEnabled(enabled);
    if (auto* camera = GetComponent<engine::Camera>()) camera->SetEnabled(enabled);
}

void DemoPlaybackController::OnDestroyed() {
    // Without a demo camera nothing was taken from the player, so there is nothing to give back.
    if (!demoCamera) return;
    if (rig) {
        rig->CenterCamera = GetComponent<engine::Camera>();
        rig->AllowGlance = didAllowGlance;
    }
    engine::Destroy(&demoCamera->Owner());
    Owner().SetLocalPosition(localPoseBefore.Position);
    Owner().SetLocalRotation(localPoseBefore.Rotation);
    SwitchOwnCameraControls(true);
}

void DemoPlaybackController::OnPhysicsStep() {
    if (State != PlaybackStateEnum::Playing || !manager) return;
    const std::int64_t index = std::int64_t{manager->CurrentTick()} - Data.InitialTick;
    // Outside the path the last target stays in force. With an InitialTick of 40 and 100 poses,
    // ticks 40 to 139 have a pose.
    if (index < 0 || index >= std::ssize(Data.Ticks)) return;
    target = Data.Ticks[index];
    if (!SmoothingSettings.SmoothingEnabled) MoveTo(target);
}

void DemoPlaybackController::OnStep() {
    if (!SmoothingSettings.SmoothingEnabled) return;
    const float seconds = engine::Time::Delta();
    // The turn covers a share of what is left: an amount of 3 and a step of 0.02 seconds give 0.06
    // of it.
    MoveTo({SmoothDamp(Owner().Position(), target.Position, velocity, SmoothingSettings.SmoothingTime, seconds),
            engine::Slerp(Owner().Rotation(), target.Rotation, SmoothingSettings.SlerpAmount * seconds)});
}

void DemoPlaybackController::MoveTo(const TransformTick& pose) const {
    Owner().SetPosition(pose.Position);
    Owner().SetRotation(pose.Rotation);
}

}  // namespace game
