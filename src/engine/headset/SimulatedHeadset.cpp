#include "engine/headset/SimulatedHeadset.h"

#include "engine/headset/TrackingSpace.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

constexpr float FIRST_HEAD_PITCH = 12;
constexpr Vec3 FIRST_RIGHT_HAND{0.2f, 0.98f, 0.28f};
constexpr float HALF_EYE_DISTANCE = 0.032f;
/// An eye sees further to the temple than to the nose.
constexpr float TO_TEMPLE = 1.15f, TO_NOSE = 0.9f, TO_BROW = 1, TO_CHEEK = 1.15f;

Vec3 TurnBetween(Quat from, Quat to) {
    Quat turn = to * glm::conjugate(from);
    if (turn.w < 0) turn = -turn;
    const Vec3 axis(turn.x, turn.y, turn.z);
    return Normalized(axis) * 2.0f * std::atan2(glm::length(axis), turn.w);
}

}  // namespace

SimulatedHeadset::SimulatedHeadset(HeadsetInfo description) {
    info = std::move(description);
    seat.Position = UP * EYE_HEIGHT;
    fed = {.Head = {seat.Position, Euler(FIRST_HEAD_PITCH, 0, 0)}, .FloorHeight = 0, .HasFocus = true};
    FedHand(Side::Right).Pose.Position = FIRST_RIGHT_HAND;
    FedHand(Side::Left).Pose.Position = FIRST_RIGHT_HAND * Vec3(-1, 1, 1);
    FedHand(Side::Right).IsConnected = !info.HasTouchpad;
    FedHand(Side::Left).IsConnected = info.Controllers == HeadsetInfo::ControllerKind::Hands;
    fed.Touchpad.IsConnected = info.HasTouchpad;
    Tracked() = fed;
}

void SimulatedHeadset::LookAt(Vec3 point) {
    const Vec3 eyes = FedHeadInWorld().Position;
    FeedHead({eyes, LookRotation(point - eyes)});
}

void SimulatedHeadset::Vibrate(Side side, float strength, float seconds) {
    buzzes[static_cast<int>(side)] = {Clamp01(strength), Time::RealNow() + seconds};
}

float SimulatedHeadset::Vibration(Side side) const {
    const Buzz& buzz = buzzes[static_cast<int>(side)];
    return Time::RealNow() <= buzz.Until ? buzz.Strength : 0;
}

std::span<const HeadsetEye> SimulatedHeadset::BeginFrame() {
    if (!DrawsEyes) return {};
    eyes = {HeadsetEye{{-RIGHT * HALF_EYE_DISTANCE}, {-TO_TEMPLE, -TO_CHEEK}, {TO_NOSE, TO_BROW}, ScaledEyeSize()},
            HeadsetEye{{RIGHT * HALF_EYE_DISTANCE}, {-TO_NOSE, -TO_CHEEK}, {TO_TEMPLE, TO_BROW}, ScaledEyeSize()}};
    return eyes;
}

void SimulatedHeadset::Track(Tracking& values) {
    const Tracking before = std::exchange(values, fed);
    fed.WasRecentered = false;
    const float perSecond = Time::RealDelta() > 0 ? 1 / Time::RealDelta() : 0;
    for (std::size_t i = 0; i < values.Hands.size(); ++i) {
        ControllerState& hand = values.Hands[i];
        const TrackedPose& last = before.Hands[i].Pose;
        hand.Velocity = (hand.Pose.Position - last.Position) * perSecond;
        hand.AngularVelocity = TurnBetween(last.Rotation, hand.Pose.Rotation) * perSecond;
        if (!hand.IsConnected || !values.HasFocus) hand.Release();
    }
}

TrackedPose SimulatedHeadset::RoomInWorld() const {
    const TrackingSpace* space = TrackingSpace::Current();
    return (space ? space->InWorld() : TrackedPose()) * Center().Inverse();
}

}  // namespace engine
