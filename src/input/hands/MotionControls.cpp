#include "input/hands/MotionControls.h"

#include "engine/Engine.h"
#include "input/AbstractVRDevice.h"
#include "input/QvInputManager.h"
#include "input/hands/QvTrackedController.h"

namespace game {

ENGINE_REGISTER(MotionControls);

MotionControls::Hands MotionControls::CurrentHands() {
    return Controllers = AbstractVRDevice::Instance().GetTrackedControllers();
}

void MotionControls::UpdateControllerList() {
    for (QvTrackedController* hand : CurrentHands()) hand->Controls = this;
    if (!Controllers.empty()) LaserController = Controllers.front();
}

bool MotionControls::IsActiveController() const {
    return QvInputManager::Instance->IsActiveController(this);
}

void MotionControls::HandleAnyButtonPress(QvTrackedController& controller) {
    LaserController = &controller;
    OnAnyButtonPress();
}

void MotionControls::Enable() {
    for (QvTrackedController* hand : CurrentHands()) hand->Owner().SetActive(true);
}

void MotionControls::Disable() {
    for (QvTrackedController* hand : CurrentHands()) hand->Owner().SetActive(false);
}

void MotionControls::ClearSelection() {
    for (QvTrackedController* hand : CurrentHands()) hand->ClearSelection();
}

void MotionControls::SetControlsMode(ControlsMode mode) {
    using enum TrackedControllerTip::TipModeEnum;
    for (QvTrackedController* hand : Controllers) hand->SetTipMode(mode == ControlsMode::Menu ? Laser : Sphere);
}

void MotionControls::ForceGrab(engine::GameObject& objectToHold, bool allowRelease) {
    for (QvTrackedController* hand : CurrentHands())
        if (hand->Hand == QvTrackedController::HandEnum::Left)
            hand->ForceGrab(objectToHold, /*dropIfAlreadyHolding=*/false, allowRelease);
}

void MotionControls::ReleaseObjects() {
    for (QvTrackedController* hand : CurrentHands()) hand->ForceReleaseObject(/*jointBroke=*/false);
}

void MotionControls::AddHapticEvent(HapticType type, float intensity) {
    for (QvTrackedController* hand : CurrentHands()) hand->HapticEvent(type, intensity);
}

}  // namespace game
