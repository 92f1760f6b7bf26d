#include "input/pointer/DragRotation.h"

#include "engine/render/Screen.h"
#include "input/Approach.h"
#include "input/pointer/PointerControls.h"

namespace game {

using engine::Vec2;

void DragRotation::Start(Vec2 pointer, HeldPose current) {
    if (isRotating) Stop(current);
    isRotating = true;
    target = current;
    remaining = {};
    lastPointer = pointer;
}

HeldPose DragRotation::Update(Vec2 pointer, HeldPose current, const TurnLimits& limits) {
    if (!isRotating) Start(pointer, current);
    const Vec2 screenHeights = (pointer - std::exchange(lastPointer, pointer)) / engine::Screen::Size().y;
    const Vec2 degrees = screenHeights * controls.RotateAmountModifier;
    target = limits.Clamp({target.Yaw - degrees.x, target.Pitch + (limits.ReversePitch ? -degrees.y : degrees.y)});
    return Smooth(current, limits);
}

void DragRotation::Stop(HeldPose current) {
    if (std::exchange(isRotating, false)) remaining = {target.Yaw - current.Yaw, target.Pitch - current.Pitch};
}

void DragRotation::Forget() {
    if (isRotating) Stop(target);
    remaining = {};
}

HeldPose DragRotation::Settle(HeldPose current, const TurnLimits& limits) {
    if (isRotating) Stop(current);
    target = limits.Clamp(RestingPose({current.Yaw + remaining.Yaw, current.Pitch + remaining.Pitch}, limits));
    const HeldPose next = Smooth(current, limits);
    remaining = {target.Yaw - next.Yaw, target.Pitch - next.Pitch};
    return next;
}

HeldPose DragRotation::Smooth(HeldPose current, const TurnLimits& limits) {
    const float speed = controls.RotateSmoothingSpeed;
    HeldPose next =
        limits.Clamp({Approach(current.Yaw, target.Yaw, speed), Approach(current.Pitch, target.Pitch, speed)});
    const float wrap = next.Yaw > 360 ? -360 : next.Yaw < 0 ? 360 : 0;
    next.Yaw += wrap;
    target.Yaw += wrap;
    return next;
}

}  // namespace game
