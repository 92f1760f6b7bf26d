#pragma once

#include <optional>

#include "engine/headset/Controller.h"
#include "engine/scene/Component.h"

namespace game {

/// Turns the touchpad on the side of a headset into gestures: a tap, which may be held, a swipe, and a press of the
/// back button.
class TouchpadControls : public engine::Component {
public:
    engine::Event<void()> OnBackShortPress;
    engine::Event<void()> OnTapDown, OnTapUp;
    /// Raised when the finger lifts.
    engine::Event<void()> OnSwipeUp, OnSwipeDown, OnSwipeLeft, OnSwipeRight;
    /// Comes before `OnTapDown` and `OnBackShortPress`.
    engine::Event<void()> OnAnyButtonPress;

    /// The hand that holds a remote, while one is switched on.
    static std::optional<engine::Side> RemoteHand();

protected:
    enum class TouchType { NotStarted, Undetermined, Tap, Swipe };

    virtual void UpdateBackButton();
    virtual void UpdateTouchpad();
    /// Where the finger is, in the units of `minSwipeDelta`. A swipe goes the way in which they grow: right and up.
    virtual engine::Vec2 TouchPosition(const engine::Controller& pad) const;

    /// Begins, follows and ends a touch. Answers whether one has ended that was neither a swipe nor a held tap.
    bool FollowTouch(const engine::Controller& pad);
    void HandleBackShortPress();
    void HandleTapDown();
    void HandleTapUp() { OnTapUp(); }

    float minSwipeDelta = 25;
    TouchType currentTouchType = TouchType::NotStarted;

private:
    /// Seconds for which a finger must rest before it counts as held.
    static constexpr float DELAY_BEFORE_PROCESS_TAP = 0.2f;

    void OnStep() override;
    void HandleSwipe(engine::Vec2 delta);

    engine::Vec2 originalPosition{0};
    engine::Vec2 lastPosition{0};  ///< a pad without a finger tells none
    double tapStartTime = 0;

    BOOST_DESCRIBE_CLASS(TouchpadControls, (engine::Component), (), (), ())
};

/// Base of the readers of a remote. It has a button to press with, so a touch is never a tap; and a finger that goes
/// to the right swipes left.
class RemoteTouchpad : public TouchpadControls {
protected:
    explicit RemoteTouchpad(engine::ControllerButton interactButton) : interactButton(interactButton) {}

    const engine::Controller& Remote();
    void UpdateTouchpad() override;

private:
    engine::ControllerButton interactButton;
    engine::Side hand = engine::Side::Right;  ///< that has the remote, or had it last
    bool wasConnected = false;

    BOOST_DESCRIBE_CLASS(RemoteTouchpad, (TouchpadControls), (), (), ())
};

/// The remote of Gear VR and Go, which is pressed by its trigger.
class GearVRControllerTouchpad : public RemoteTouchpad {
public:
    GearVRControllerTouchpad() : RemoteTouchpad(engine::ControllerButton::Trigger) { minSwipeDelta = 0.5f; }

private:
    void UpdateBackButton() override;
    /// A click of its pad works nothing, but begins the game like any other button.
    void UpdateTouchpad() override;
    engine::Vec2 TouchPosition(const engine::Controller& pad) const override { return {-pad.Pad.x, pad.Pad.y}; }

    BOOST_DESCRIBE_CLASS(GearVRControllerTouchpad, (RemoteTouchpad), (), (), ())
};

/// The Daydream remote, which is pressed by a click of its touchpad. That is one unit wide.
class DaydreamControls : public RemoteTouchpad {
public:
    DaydreamControls() : RemoteTouchpad(engine::ControllerButton::PadClick) { minSwipeDelta = 0.2f; }

private:
    void UpdateBackButton() override;
    engine::Vec2 TouchPosition(const engine::Controller& pad) const override { return {-pad.Pad.x / 2, pad.Pad.y / 2}; }

    BOOST_DESCRIBE_CLASS(DaydreamControls, (RemoteTouchpad), (), (), ())
};

}  // namespace game
