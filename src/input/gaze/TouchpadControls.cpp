#include "input/gaze/TouchpadControls.h"

#include "engine/Engine.h"
#include "engine/headset/Headset.h"

namespace game {
namespace {

using engine::ControllerButton;
using engine::Headset;
using engine::Side;

const engine::Logger touchpadLog("TouchpadControls");

/// From the middle of a headset's touchpad to its edge.
constexpr float TOUCHPAD_REACH = 100;

}  // namespace

ENGINE_REGISTER(TouchpadControls);
ENGINE_REGISTER(GearVRControllerTouchpad);
ENGINE_REGISTER(DaydreamControls);

std::optional<Side> TouchpadControls::RemoteHand() {
    for (const Side side : {Side::Left, Side::Right})
        if (Headset::Current() && Headset::Current()->Hand(side).IsConnected) return side;
    return {};
}

void TouchpadControls::OnStep() {
    if (!Headset::Current()) return;
    UpdateBackButton();
    UpdateTouchpad();
}

void TouchpadControls::UpdateBackButton() {
    if (Headset::Current()->Touchpad().WentUp(ControllerButton::Back)) HandleBackShortPress();
}

void TouchpadControls::UpdateTouchpad() {
    if (FollowTouch(Headset::Current()->Touchpad())) {
        HandleTapDown();
        HandleTapUp();
    } else if (currentTouchType == TouchType::Undetermined &&
               engine::Time::RealNow() - tapStartTime >= DELAY_BEFORE_PROCESS_TAP) {
        currentTouchType = TouchType::Tap;
        HandleTapDown();
    }
}

engine::Vec2 TouchpadControls::TouchPosition(const engine::Controller& pad) const {
    return pad.Pad * TOUCHPAD_REACH;
}

bool TouchpadControls::FollowTouch(const engine::Controller& pad) {
    if (pad.WentDown(ControllerButton::PadTouch)) {
        originalPosition = TouchPosition(pad);
        tapStartTime = engine::Time::RealNow();
        currentTouchType = TouchType::Undetermined;
    }
    if (pad.IsHeld(ControllerButton::PadTouch)) {
        lastPosition = TouchPosition(pad);
        const bool hasTravelled = glm::distance(lastPosition, originalPosition) >= minSwipeDelta;
        if (currentTouchType == TouchType::Undetermined && hasTravelled) currentTouchType = TouchType::Swipe;
        return false;
    }
    const TouchType ended = std::exchange(currentTouchType, TouchType::NotStarted);
    if (ended == TouchType::Tap) HandleTapUp();
    if (ended == TouchType::Swipe) HandleSwipe(lastPosition - originalPosition);
    return ended == TouchType::Undetermined;
}

void TouchpadControls::HandleBackShortPress() {
    touchpadLog.Debug("HandleBackShortPress()");
    OnAnyButtonPress();
    OnBackShortPress();
}

void TouchpadControls::HandleTapDown() {
    OnAnyButtonPress();
    OnTapDown();
}

void TouchpadControls::HandleSwipe(engine::Vec2 delta) {
    if (glm::length(delta) < minSwipeDelta) return;
    if (std::abs(delta.x) > std::abs(delta.y))
        (delta.x < 0 ? OnSwipeLeft : OnSwipeRight)();
    else
        (delta.y < 0 ? OnSwipeDown : OnSwipeUp)();
}

// One that has just been switched off still tells that its buttons went up.
const engine::Controller& RemoteTouchpad::Remote() {
    hand = RemoteHand().value_or(hand);
    return Headset::Current()->Hand(hand);
}

void RemoteTouchpad::UpdateTouchpad() {
    const bool isBack = !std::exchange(wasConnected, Remote().IsConnected);
    if (Remote().WentDown(interactButton)) {
        OnAnyButtonPress();
        if (!isBack) OnTapDown();  // else it was pressed for something else, such as the headset's own menu
        currentTouchType = TouchType::NotStarted;
    } else if (Remote().WentUp(interactButton)) {
        HandleTapUp();
    } else {
        FollowTouch(Remote());
    }
}

void GearVRControllerTouchpad::UpdateBackButton() {
    if (Remote().WentDown(ControllerButton::Back)) HandleBackShortPress();
}

void GearVRControllerTouchpad::UpdateTouchpad() {
    if (Remote().WentDown(ControllerButton::PadClick)) OnAnyButtonPress();
    RemoteTouchpad::UpdateTouchpad();
}

void DaydreamControls::UpdateBackButton() {
    if (Remote().WentUp(ControllerButton::Back)) HandleBackShortPress();
}

}  // namespace game
