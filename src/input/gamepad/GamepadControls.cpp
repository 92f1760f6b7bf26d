#include "input/gamepad/GamepadControls.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "flow/states/GameplayState.h"
#include "input/HeldPose.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

using engine::Gamepads;
using engine::InputDevice;
using engine::PadControl;
using engine::Time;
using engine::Vec2;

const engine::Logger gamepadControlsLog("Input");

constexpr float INSPECT_SNAP_SECONDS = 1;

bool IsAnyHeld(const InputDevice& device, PadControl first, PadControl last) {
    for (int control = static_cast<int>(first); control <= static_cast<int>(last); ++control)
        if (device.Control(static_cast<PadControl>(control)).IsPressed()) return true;
    return false;
}

/// Such a thing swings round by itself to face the player again.
bool HasOnlyOneSide(const FloatingHoldable* held) {
    return held && held->RestrictRotation;
}

/// In a headset the other pads are the experts'.
bool MayReplaceLostDevice(const engine::SharedDevice& pad) {
    return QvInputManager::CurrentDevice == Gamepads::NullDevice() &&
           std::ranges::count(QvInputManager::CurrentSecondScreenDevices, pad) == 0 &&
           pad->Control(DefuserActions::ConfirmButton()).WasPressed();
}

}  // namespace

ENGINE_REGISTER(GamepadControls);

void GamepadControls::OnCreated() {
    selection = QvInputManager::Instance->SelectableManager;
    actions.emplace();
    if (QvInputManager::CurrentDevice != Gamepads::NullDevice()) SetDevice(QvInputManager::CurrentDevice);
    Gamepads::OnDeviceDetached.Add(this, &GamepadControls::OnDeviceDetached);
}

void GamepadControls::OnDeviceDetached(const engine::SharedDevice& device) {
    // In a headset another pad may be an expert's, and must not move the defuser's selection.
    if (device != actions->Device || AbstractPlatformUtil::Instance().IsVRMode()) return;
    actions->Device = nullptr;  // the menu button of any other pad works now
    // A player whose pad has gone reaches for the mouse, and looks for its pointer. While he reads the manual, no
    // scheme is active.
    if (QvInputManager::CurrentControlType() == ControlType::Gamepad)
        QvInputManager::Instance->SetControlType(ControlType::Mouse);
}

void GamepadControls::OnStep() {
    // The clock runs on while the player looks into another window. Else the pad may play another game there.
    const GameplayState* round = GameplayState::Current();
    Gamepads::WorkInBackground = round && round->IsUnderWay();
    QvInputManager::Instance->UpdateVibrate();
    if (!QvInputManager::Instance->IsActiveController(this)) return WatchForPickUp();
    if (SwitchDevice() || std::exchange(firstFrameOfNewGamepad, false)) return;
    const bool isInUse = IsAnyHeld(*QvInputManager::CurrentDevice, PadControl::Action1, PadControl::Action4);
    timeSinceLastButtonPress = isInUse ? 0 : timeSinceLastButtonPress + Time::RealDelta();

    const PlayerController* player = PlayerController::Current();
    const bool canGlance = player && player->CameraRig && player->CameraRig->SupportsCameraGlance();
    const bool isLooking = canGlance && actions->LookAroundToggle.IsPressed();
    if (canGlance) TurnView(isLooking);
    if (player) TurnForInspection();
    if (!selection->IsRotatingToFocus()) TurnHeldObject(isLooking ? Vec2(0) : actions->Rotate.Value());
    selection->HandleFaceSelection();
    Navigate();
    HandleButtons();
}

void GamepadControls::WatchForPickUp() {
    isButtonHeld = false;
    glance = {};
    if (QvInputManager::IsMotionControlMode()) return;  // hands last for the run, so any pad is an expert's
    const engine::SharedDevice pad = Gamepads::ActiveDevice();
    const bool cancelCounts = AbstractPlatformUtil::Instance().AllowGamepadAction2ButtonForControlsSwitch();
    if (pad->Control(DefuserActions::ConfirmButton()).WasPressed() ||
        (cancelCounts && pad->Control(DefuserActions::CancelButton()).WasPressed())) {
        QvInputManager::Instance->SetControlType(ControlType::Gamepad);
        QvInputManager::Instance->SetCurrentDevice(pad);
    }
}

bool GamepadControls::SwitchDevice() {
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    const engine::SharedDevice pad = Gamepads::ActiveDevice();
    if (pad == QvInputManager::CurrentDevice || pad == Gamepads::NullDevice()) return false;

    if (platform.IsVRMode()) {
        if (!MayReplaceLostDevice(pad)) return false;
        gamepadControlsLog.Debug("Current device replaced, since it is gone.");
        firstFrameOfNewGamepad = true;
    } else if (platform.ImmediateControlsSwitch()) {
        if (IsAnyHeld(*QvInputManager::CurrentDevice, PadControl::DPadLeft, PadControl::Menu)) return false;
        gamepadControlsLog.Debug("Current device changed because it is idle and another is in use.");
    } else {
        const bool isAsked = pad->Control(DefuserActions::ConfirmButton()).WasPressed();
        if (!isAsked || timeSinceLastButtonPress <= MIN_TIME_BETWEEN_DEVICE_SWITCH) return false;
        gamepadControlsLog.Debug("Current device changed by Action1 press on a device that is not the current device!");
        firstFrameOfNewGamepad = true;
    }
    QvInputManager::Instance->SetCurrentDevice(pad);
    timeSinceLastButtonPress = 0;
    return firstFrameOfNewGamepad;
}

void GamepadControls::TurnView(bool isLooking) {
    glance.EaseTowards(isLooking ? actions->Rotate.Value() * Vec2(1, -1) : Vec2(0), BaseViewRotateSpeed);
    PlayerController::Current()->RotateCamera(glance.Value.x, glance.Value.y);
}

void GamepadControls::TurnForInspection() {
    PlayerController& player = *PlayerController::Current();
    engine::GameObject& node = *selection->ControlsInspectTransform();
    if (actions->InspectToggle.WasPressed()) {
        startInspectRotation = glm::inverse(node.LocalRotation()) * player.ResetInspectRotation();
        inspectSnapTimer = 0;
    }
    if (!actions->InspectToggle.IsPressed()) startInspectRotation.reset();

    if (startInspectRotation) {
        if (player.IsInspectRotationReady)
            node.SetLocalRotation(player.InspectRotation * glm::inverse(*startInspectRotation));
    } else if (inspectSnapTimer < INSPECT_SNAP_SECONDS) {
        inspectSnapTimer += Time::Delta();
        node.SetLocalRotation(
            engine::Slerp(node.LocalRotation(), engine::NO_ROTATION, inspectSnapTimer / INSPECT_SNAP_SECONDS));
    }
}

void GamepadControls::TurnHeldObject(Vec2 stick) const {
    const bool isInverted = PlayerSettingsManager::Instance().PlayerSettings().InvertTiltControls;
    const float wantedPitch = TiltLimitDegrees * (isInverted != selection->StartedOnBackFace() ? -stick.y : stick.y);

    TurnLimits limits{.MaxPitch = TiltLimitDegrees};
    if (isButtonHeld) limits.KeepFaceInSight(*selection);

    HeldPose pose = HeldPose::Of(*selection);
    pose.Pitch = Approach(pose.Pitch, wantedPitch, TiltSpeed);
    if (stick.x == 0 && HasOnlyOneSide(selection->GetCurrentFloatingHoldable()))
        pose.Yaw = Approach(pose.Yaw, pose.Yaw < 180 ? 0 : 360, TiltSpeed);
    pose.Yaw -= RotateSpeed * stick.x * Time::Delta() * 60;
    pose = limits.Clamp(pose);
    pose.Yaw = engine::Repeat(pose.Yaw, 360);
    pose.ApplyTo(*selection);
}

bool GamepadControls::IsBlankBackShown() const {
    return HasOnlyOneSide(selection->GetCurrentFloatingHoldable()) &&
           std::abs(engine::DeltaAngle(0, selection->GetZSpin())) > 90;
}

void GamepadControls::Navigate() {
    const Vec2 stick = actions->ChangeSelection.Value();
    const Direction before = push.Current();
    if (push.Follow(stick)) {
        selection->HandleDirectionChange(push.Current(), /*playSound=*/true);
        gamepadControlsLog.Debug("Selecting based on direction input (dir: {0}, curDir: {1})",
                                 engine::NameOf(push.Current()), engine::NameOf(before));
    }
    if (Selectable* selected = selection->GetCurrentSelectable()) selected->HandleAnalog(stick.x, stick.y);
}

void GamepadControls::HandleButtons() {
    if (actions->Select.WasPressed() && !IsBlankBackShown()) {
        isButtonHeld = true;
        selection->HandleInteract();
    }
    // The release goes unseen when the pad is pulled out.
    if (actions->Select.WasReleased() || (isButtonHeld && !actions->Select.IsPressed())) {
        isButtonHeld = false;
        if (Selectable* selected = selection->GetCurrentSelectable()) selected->OnInteractEnded();
    }
    if (actions->Deselect.WasPressed()) {
        isButtonHeld = false;
        selection->HandleCancel();
    }
}

}  // namespace game
