#include "engine/headset/Headset.h"

#include "engine/Application.h"
#include "engine/log/Console.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

Headset* connectedHeadset = nullptr;  // owned; not freed with the statics, when its runtime may be gone

/// What a hand held when the headset's own menu hid it counts as held until it is back: nobody sees it let go.
void HoldHidden(std::array<ControllerState, 2>& hands, const std::array<ControllerState, 2>& before, bool hasFocus) {
    constexpr float SLOWEST_RETURN = 1;  // seconds after the focus
    static double hiddenUntil = 0;
    if (!hasFocus) hiddenUntil = Time::RealNow() + SLOWEST_RETURN;
    for (std::size_t i = 0; i < hands.size(); ++i) {
        // It may go a frame before the focus, too.
        const bool mayBeHidden = before[i].IsConnected || Time::RealNow() < hiddenUntil;
        if (hands[i].IsConnected || !mayBeHidden) continue;
        hands[i].Pose = std::exchange(hands[i], before[i]).Pose;
        hands[i].IsConnected = false;
        hands[i].Velocity = hands[i].AngularVelocity = Vec3(0);
    }
}

}  // namespace

Headset* Headset::Current() {
    return connectedHeadset;
}

void Headset::Connect(std::unique_ptr<Headset> headset) {
    delete std::exchange(connectedHeadset, headset.release());
}

TrackedPose Headset::Head() const {
    const TrackedPose head = Center().Inverse() * tracking.Head;
    return {TracksPosition ? head.Position : RestPosition(), head.Rotation};
}

void Headset::SetTrackingOrigin(Origin newOrigin) {
    origin = newOrigin;
    PlaceHands();
    OnMoved();
}

void Headset::Recenter() {
    seat = {tracking.Head.Position, tracking.Head.Heading()};
    PlaceHands();
    OnMoved();
    OnRecentered();
}

TrackedPose Headset::Center() const {
    TrackedPose center = seat;
    if (origin == Origin::Floor) center.Position.y = tracking.FloorHeight;
    return center;
}

void Headset::Poll() {
    const bool hadFocus = tracking.HasFocus;
    const auto handsBefore = tracking.Hands;
    Track(tracking);
    HoldHidden(tracking.Hands, handsBefore, HasFocus());
    for (Controller* controller : {&hands[0], &hands[1], &touchpad}) controller->before = *controller;
    static_cast<ControllerState&>(touchpad) = tracking.Touchpad;
    PlaceHands();

    const auto tell = [&] {
        OnMoved();
        if (std::exchange(tracking.WasRecentered, false)) {
            Recenter();
            OnRecenteredByPlayer();
        }
        // Before it first has the focus, there is nothing to pause.
        if (hadFocus != HasFocus() && std::exchange(isPaused, hadFocus) != hadFocus) Application::OnPause(isPaused);
    };
    Console::Guard(tell, [] { return "following the headset"; });
}

void Headset::PlaceHands() {
    const TrackedPose toSpace = Center().Inverse();
    for (std::size_t i = 0; i < hands.size(); ++i) {
        ControllerState& hand = hands[i];
        hand = tracking.Hands[i];
        hand.Pose = toSpace * hand.Pose;
        hand.Velocity = toSpace.Rotation * hand.Velocity;
        hand.AngularVelocity = toSpace.Rotation * hand.AngularVelocity;
    }
}

}  // namespace engine
