#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>

#include "engine/headset/Controller.h"
#include "engine/scene/Event.h"

namespace engine {

/// What a headset tells of itself.
struct HeadsetInfo {
    enum class ControllerKind { Remote, Hands };

    std::string Runtime;
    int Model = 0;  ///< as its runtime numbers them; 0 where it doesn't
    float RefreshRate = 60;
    ControllerKind Controllers = ControllerKind::Hands;
    bool HasTouchpad = false;  ///< on the headset itself
    bool HasMonitor = false;   ///< it hangs on a PC, whose window is a second screen
    glm::ivec2 EyeSize{0};     ///< the pixels that it recommends
};

/// One eye's picture in this frame.
struct HeadsetEye {
    TrackedPose FromHead;
    /// The corners of its view at one metre. They are seldom alike on both sides.
    Vec2 LowerLeft{-1}, UpperRight{1};
    glm::ivec2 Size{0};
    /// The OpenGL texture that takes the picture; 0 where nobody wants it.
    unsigned Texture = 0;
};

/// All that the game knows of a headset: head, hands, and two pictures. Poses and velocities are told in the tracking
/// space, which a `TrackingSpace` puts into the world. docs/headsets.md has the rest.
class Headset {
public:
    /// The height at which the tracking space has its origin.
    enum class Origin { Eye, Floor };

    /// Of a seated player's eyes, for where the real one is not known.
    static constexpr float EYE_HEIGHT = 1.265f;

    /// The poses have changed: once a frame before any `OnStep`, and when the origin moves.
    static inline Event<void()> OnMoved;
    /// `Recenter` has moved the origin.
    static inline Event<void()> OnRecentered;
    /// The player has recentred through the headset's own means.
    static inline Event<void()> OnRecenteredByPlayer;

    /// Off, the head turns but stays at its `RestPosition`.
    bool TracksPosition = true;
    /// The monitor shows what the left eye sees, and not the cameras that are meant for it.
    bool IsMirrored = true;
    /// Of the eyes' pictures, against the recommended size.
    float EyeScale = 1;

    /// None on a flat screen.
    static Headset* Current();
    /// Takes the place of the one before. A real one comes before the window opens.
    static void Connect(std::unique_ptr<Headset> headset);

    virtual ~Headset() = default;

    const HeadsetInfo& Info() const { return info; }
    /// Off while the headset is taken off, or shows something else. Losing it and getting it back raise
    /// `Application::OnPause`.
    bool HasFocus() const { return tracking.HasFocus; }

    /// Between the eyes.
    TrackedPose Head() const;
    /// Where the head of a player who has just sat down is.
    Vec3 RestPosition() const { return origin == Origin::Floor ? UP * EYE_HEIGHT : Vec3(0); }
    /// A remote is the controller of the hand that holds it, and the other is not connected. One that the headset's own
    /// menu hides is not connected either, but holds what it held.
    const Controller& Hand(Side side) const { return hands[static_cast<int>(side)]; }
    /// The headset's own, with `PadTouch` and `Back`.
    const Controller& Touchpad() const { return touchpad; }
    /// In place of what that hand felt before; a strength of 0 ends it.
    virtual void Vibrate(Side side, float strength, float seconds) = 0;

    void SetTrackingOrigin(Origin newOrigin);
    /// Puts the origin at or below the head, and straight ahead where it looks.
    void Recenter();

    // For the graphics device, in their order.
    /// Whether it has a display of its own, which then sets the pace and decides on pausing.
    virtual bool HasDisplay() const { return false; }
    /// The window's context is current.
    virtual void OpenDisplay() {}
    /// No eyes when there is nothing to draw in this frame.
    virtual std::span<const HeadsetEye> BeginFrame() = 0;
    virtual void EndFrame() {}
    virtual void CloseDisplay() {}
    /// Whether the window is the monitor; else it shows what the head sees.
    virtual bool IsWindowTheMonitor() const { return true; }

protected:
    /// In the device's own space, whose y is up.
    struct Tracking {
        TrackedPose Head;
        std::array<ControllerState, 2> Hands;
        ControllerState Touchpad;
        float FloorHeight = -EYE_HEIGHT;
        bool HasFocus = false;
        bool WasRecentered = false;  ///< by the player, since the last frame
    };

    /// The tracking space in the device's own.
    TrackedPose Center() const;
    Tracking& Tracked() { return tracking; }
    glm::ivec2 ScaledEyeSize() const { return glm::round(Vec2(info.EyeSize) * EyeScale); }

    HeadsetInfo info;
    /// The pose of the head at the last recentring, levelled.
    TrackedPose seat;

private:
    friend class Application;

    /// Returns when it is time to begin the next frame.
    virtual void WaitForFrame() {}
    /// Brings the last frame's values up to date.
    virtual void Track(Tracking& values) = 0;

    void Poll();
    void PlaceHands();

    Tracking tracking;
    std::array<Controller, 2> hands;
    Controller touchpad;
    Origin origin = Origin::Eye;
    bool isPaused = false;
};

}  // namespace engine
