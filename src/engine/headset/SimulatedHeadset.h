#pragma once

#include "engine/headset/Headset.h"

namespace engine {

/// A headset that code wears. It needs no display; with one, the window shows what the head sees.
///
/// What is fed shows from the next frame on and stays until it is changed, so a press needs a frame before its release.
/// It begins seated and looking a little down, with its hands or its remote held low ahead. One with
/// a touchpad of its own begins without its remote.
class SimulatedHeadset : public Headset {
public:
    /// For a headset that has one.
    bool ShowsMonitor = false;
    /// Both eyes are drawn as for a real one, though nobody sees them.
    bool DrawsEyes = false;

    /// None unless the current headset is a simulated one.
    static SimulatedHeadset* Current() { return dynamic_cast<SimulatedHeadset*>(Headset::Current()); }

    explicit SimulatedHeadset(HeadsetInfo description);

    // In the world, as the `TrackingSpace` lies in it now; the player's next move takes them along.
    void FeedHead(const TrackedPose& pose) { fed.Head = FromWorld(pose); }
    /// Its velocities follow from how it moves between frames.
    void FeedHand(Side side, const TrackedPose& pose) { FedHand(side).Pose = FromWorld(pose); }
    TrackedPose FedHeadInWorld() const { return ToWorld(fed.Head); }
    TrackedPose FedHandInWorld(Side side) const { return ToWorld(fed.Hands[static_cast<int>(side)].Pose); }
    /// Turns the head where it is.
    void LookAt(Vec3 point);

    /// For buttons, pad and `IsConnected`. The pose in it is in the simulated room, whose floor is at 0.
    ControllerState& FedHand(Side side) { return fed.Hands[static_cast<int>(side)]; }
    ControllerState& FedTouchpad() { return fed.Touchpad; }
    void FeedFocus(bool hasFocus) { fed.HasFocus = hasFocus; }
    /// As by a long press of the headset's own button.
    void FeedRecentering() { fed.WasRecentered = true; }

    void Vibrate(Side side, float strength, float seconds) override;
    /// What the hand feels now, from 0 to 1.
    float Vibration(Side side) const;

    std::span<const HeadsetEye> BeginFrame() override;
    bool IsWindowTheMonitor() const override { return ShowsMonitor && info.HasMonitor; }

private:
    struct Buzz {
        float Strength = 0;
        double Until = 0;
    };

    void Track(Tracking& values) override;
    TrackedPose RoomInWorld() const;
    TrackedPose FromWorld(const TrackedPose& pose) const { return RoomInWorld().Inverse() * pose; }
    TrackedPose ToWorld(const TrackedPose& pose) const { return RoomInWorld() * pose; }

    Tracking fed;
    std::array<Buzz, 2> buzzes;
    std::array<HeadsetEye, 2> eyes;
};

}  // namespace engine
