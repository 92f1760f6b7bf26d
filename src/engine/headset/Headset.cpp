#include "engine/headset/Headset.h"

#include "engine/Application.h"
#include "engine/log/Console.h"

namespace engine {
namespace {

Headset* connectedHeadset = nullptr;  // owned; never freed at exit, when its runtime may be gone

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
    Track(tracking);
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
