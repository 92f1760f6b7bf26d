#include "input/QvInputManager.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/headset/Headset.h"
#include "engine/input/Input.h"
#include "input/PlayerController.h"
#include "input/gamepad/GamepadControls.h"
#include "input/gaze/ThreeDOFControls.h"
#include "input/gaze/TouchpadControls.h"
#include "input/hands/MotionControls.h"
#include "input/pointer/MouseControls.h"
#include "input/pointer/TouchControls.h"
#include "manual/secondscreen/SecondScreenControls.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "manual/viewer/InteractiveManualControls.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::Gamepads;
using engine::SharedDevice;

const engine::Logger inputLog("QvInputManager");

/// Degrees of twitch, and strength of vibration, for a press whose modifier is 1.
constexpr float PUNCH_AMPLITUDE = 5;

std::string_view SupportOf(const engine::InputDevice& device) {
    return device.IsSupported() ? "Supported" : "Not Supported";
}

void LogDevice(std::string_view label, const engine::InputDevice& device) {
    inputLog.Info("{0}: {1} ({2}) [{3}] [Platform: {4}]", label, device.Name, device.Meta, SupportOf(device),
                  Gamepads::PlatformName());
}

/// The keyboard at a headset's monitor is the experts', and hands hold nothing that a key could take or put down.
bool HasDefuserPressedEscape() {
    const engine::Headset* headset = engine::Headset::Current();
    return engine::Input::WentDown(engine::Key::Escape) && !QvInputManager::IsMotionControlMode() &&
           !(headset && headset->IsWindowTheMonitor());
}

}  // namespace

ENGINE_REGISTER(QvInputManager);

QvInputManager& QvInputManager::Create() {
    if (!Instance) engine::Instantiate(engine::Templates::Get("input/InputManager"));
    return *Instance;
}

void QvInputManager::OnCreated() {
    if (Instance) throw std::logic_error("Tried to instantiate a second Input Manager!");
    Instance = this;
    engine::World::KeepAcrossScenes(Owner());

    for (auto* manager : {&SelectableManager, &ManualSelectableManager})
        *manager = &engine::Instantiate(*SelectableManagerTemplate, &Owner()).NeedComponent<game::SelectableManager>();
    ManualSelectableManager->IsSecondScreen = true;  // no scheme highlights for it
    InGameManualControls =
        &engine::Instantiate(*InGameManualControlsTemplate, &Owner()).NeedComponent<InteractiveManualControls>();
    InGameManualControls->SelectableManager = ManualSelectableManager;
    CreateSchemes();

    const bool hasOnlyGamepad = GamepadControlsTemplate && !GazeControlsTemplate && !MouseControlsTemplate &&
                                !MotionControlsTemplate && !Scheme(ControlType::ThreeDOF);
    SetControlType(hasOnlyGamepad ? ControlType::Gamepad : currentControlType);

    Gamepads::OnDeviceAttached.Add(this, &QvInputManager::OnDeviceAttached);
    Gamepads::OnDeviceDetached.Add(this, &QvInputManager::OnDeviceDetached);
    inputLog.Debug("creating haptic");
    hapticUtil = AbstractPlatformUtil::Instance().CreateHapticUtil();
}

void QvInputManager::OnDestroyed() {
    StopVibrate();
}

// It is older than every room and menu, so this comes before they ask for the menu hotkey.
void QvInputManager::OnStep() {
    hasEscapeSteppedBack = HasDefuserPressedEscape() && isInteractionAllowed && !isExclusivelyManualMode &&
                           SelectableManager->GetCurrentFloatingHoldable() &&
                           AbstractPlatformUtil::Instance().AllowMenuHotkey();
    if (hasEscapeSteppedBack) HandleCancel();
}

void QvInputManager::CreateSchemes() {
    if (AbstractPlatformUtil::Instance().IsControlTypeSupported(ControlType::Gaze))
        TouchpadControls = &Owner().AddComponent<game::TouchpadControls>();
    CreateScheme(ControlType::Gamepad, GamepadControlsTemplate);
    CreateScheme(ControlType::ThreeDOF, AbstractPlatformUtil::Instance().GetThreeDOFControlsTemplate());
    CreateScheme(ControlType::Gaze, GazeControlsTemplate);
    CreateScheme(ControlType::Mouse, MouseControlsTemplate);
    CreateScheme(ControlType::Touch, TouchControlsTemplate);
    CreateScheme(ControlType::Motion, MotionControlsTemplate);
    GamepadControls = dynamic_cast<game::GamepadControls*>(Scheme(ControlType::Gamepad));
    MouseControls = dynamic_cast<game::MouseControls*>(Scheme(ControlType::Mouse));
    TouchControls = dynamic_cast<game::TouchControls*>(Scheme(ControlType::Touch));
    GazeControls = dynamic_cast<game::GazeControls*>(Scheme(ControlType::Gaze));
    ThreeDOFControls = dynamic_cast<game::ThreeDOFControls*>(Scheme(ControlType::ThreeDOF));
    MotionControls = dynamic_cast<game::MotionControls*>(Scheme(ControlType::Motion));
}

void QvInputManager::CreateScheme(ControlType type, const engine::GameObject* schemeTemplate) {
    // The gamepad scheme also runs the haptics, so it is there on every platform.
    const bool isWanted = type == ControlType::Gamepad || AbstractPlatformUtil::Instance().IsControlTypeSupported(type);
    if (!schemeTemplate || !isWanted) return;
    schemes[type] = &engine::Instantiate(*schemeTemplate, &Owner()).NeedComponentInChildren<AbstractControls>();
}

AbstractControls* QvInputManager::Scheme(ControlType type) const {
    const auto scheme = schemes.find(type);
    return scheme != schemes.end() ? scheme->second.Get() : nullptr;
}

template <class Action>
void QvInputManager::ForEachScheme(Action action) const {
    for (const auto& [type, scheme] : schemes)
        if (scheme) action(type, *scheme);
}

bool QvInputManager::MaySwitchTo(ControlType type, bool firstSet) const {
    if (!AbstractPlatformUtil::Instance().IsControlTypeSupported(type))
        inputLog.Debug("Control type not supported. Not changing control type.");
    else if (IsMotionControlMode())
        inputLog.Debug("Cannot switch from motion controls to other control types.");
    else if (type == ControlType::Motion && !firstSet)
        inputLog.Debug("Cannot switch to motion controls after loading screen.");
    else
        return true;
    return false;
}

void QvInputManager::SetControlType(ControlType type, bool firstSet) {
    inputLog.Debug("Requested setting control type to: {0}", engine::NameOf(type));
    if (!MaySwitchTo(type, firstSet)) return;
    ForEachScheme([](ControlType of, AbstractControls& scheme) {
        if (of != ControlType::Gamepad && of != ControlType::Touch) scheme.Disable();
    });

    inputLog.Debug("Control type supported. Settting control type to: {0}", engine::NameOf(type));
    if (std::exchange(currentControlType, type) != type) OnControlTypeChanged();
    if (type < ControlType::Gamepad || type > ControlType::ThreeDOF)
        return inputLog.Error("Unsupported ControlType: {0}", engine::NameOf(type));

    Selectable* selection = GetCurrentSelectable();
    if (selection && type != ControlType::Gamepad) selection->HandleDeselect(nullptr);
    Activate(Scheme(type));
    if (selection && type == ControlType::Gamepad) selection->HandleSelect(false);

    if (type == ControlType::Motion) {
        SelectableManager->EnableMotionControls();
        hapticUtil = AbstractPlatformUtil::Instance().CreateHapticUtil();
    }
}

void QvInputManager::Activate(AbstractControls* scheme) {
    currentControls = scheme;
    if (!scheme) return;
    scheme->Enable();
    if (isInteractionAllowed)
        scheme->EnableInteraction();
    else
        scheme->DisableInteraction();
}

void QvInputManager::SetPlayerController(PlayerController& playerController) {
    ForEachScheme([&playerController](ControlType type, AbstractControls& scheme) {
        if (type == ControlType::Gaze)
            playerController.CameraRig->AddGazeControls(scheme);
        else if (type == ControlType::ThreeDOF)
            playerController.CameraRig->AddThreeDOFControls(scheme);
        else if (type != ControlType::Gamepad)
            scheme.AttachTo(playerController);
    });
}

void QvInputManager::SetRootSelectable(Selectable* root) {
    rootSelectable = root;
    if (root) return EnableInteraction();
    SelectableManager->ClearSelection();
    DisableInteraction();
}

bool QvInputManager::IsBelowRoot(const Selectable* node) const {
    // A mod may have made a node its own parent.
    while (node && node != rootSelectable && node->Parent != node) node = node->Parent;
    return node && node == rootSelectable;
}

Selectable* QvInputManager::GetCurrentSelectable() const {
    return SelectableManager->GetCurrentSelectable();
}

void QvInputManager::Select(Selectable* newSelectable) {
    SelectableManager->Select(newSelectable, false);
}

void QvInputManager::SelectRootDefault() {
    ForEachScheme([](ControlType, AbstractControls& scheme) { scheme.ClearGazeTracker(); });
    SelectableManager->SelectRootDefault();
    if (!IsMotionSchemeActive()) return;
    SelectableManager->EnableMotionControls();
    currentControls->ClearSelection();
}

void QvInputManager::HandleCancel() {
    SelectableManager->HandleCancel();
}

void QvInputManager::UnlockSelection() {
    SelectableManager->UnlockSelection();
}

void QvInputManager::LetGo() {
    SelectableManager->LetGo();
    if (IsMotionSchemeActive()) currentControls->ReleaseObjects();
}

void QvInputManager::ClearSelection() {
    SetRootSelectable(nullptr);
    if (currentControls) currentControls->ClearSelection();
}

engine::Quat QvInputManager::GetControlRotation() const {
    return SelectableManager->GetControlWorldRotation();
}

void QvInputManager::RotateBaseObject(engine::Quat startingRotation, engine::Quat targetRotation, float tweenTime) {
    SelectableManager->RotateBaseObject(startingRotation, targetRotation, tweenTime);
}

void QvInputManager::RotateControlsToFocus(engine::Quat targetRotation, float tweenTime) {
    SelectableManager->RotateControlsToFocus(targetRotation, tweenTime);
}

void QvInputManager::ResetRotation() {
    if (currentControls) currentControls->ResetRotation();
}

bool QvInputManager::ShouldPushFloatingHoldablesBackFromCamera() const {
    return currentControls && currentControls->ShouldPushFloatingHoldablesBackFromCamera();
}

bool QvInputManager::HighlightOnInteraction() const {
    return currentControls && currentControls->HighlightOnInteraction();
}

void QvInputManager::SetControlsMode(AbstractControls::ControlsMode mode) {
    if (currentControls) currentControls->SetControlsMode(mode);
}

void QvInputManager::EnableInteraction() {
    isInteractionAllowed = true;
    if (currentControls) currentControls->EnableInteraction();
}

void QvInputManager::DisableInteraction() {
    isInteractionAllowed = false;
    if (currentControls) currentControls->DisableInteraction();
}

bool QvInputManager::MenuHotkeyDown() const {
    if (isExclusivelyManualMode) return false;
    if (HasDefuserPressedEscape()) return !hasEscapeSteppedBack;
    return currentControls && currentControls->MenuActionPressed();
}

void QvInputManager::SetMaxLaserDistance(float newMaxLaserDistance) {
    if (AbstractControls* pointer = Scheme(ControlType::ThreeDOF)) pointer->SetMaxLaserDistance(newMaxLaserDistance);
}

void QvInputManager::ClearMaxLaserDistance() {
    if (AbstractControls* pointer = Scheme(ControlType::ThreeDOF)) pointer->ClearMaxLaserDistance();
}

void QvInputManager::Vibrate(HapticType type, float intensityModifier) {
    if (hapticUtil) hapticUtil->Vibrate(type, intensityModifier);
}

void QvInputManager::StopVibrate() {
    if (hapticUtil) hapticUtil->StopVibrate();
}

void QvInputManager::UpdateVibrate() {
    if (hapticUtil) hapticUtil->HandleVibrate();
}

void QvInputManager::AddInteractionPunch(engine::Vec3 pointOfContact, HapticType hapticType,
                                         float punchAmplitudeModifier, float punchDuration, float) {
    const float amplitude = punchAmplitudeModifier * PUNCH_AMPLITUDE;
    if (FloatingHoldable* held = SelectableManager->GetCurrentFloatingHoldable())
        held->AddInteractionPunch(pointOfContact, amplitude, punchDuration);
    Vibrate(hapticType, amplitude);
}

void QvInputManager::Flash() {
    if (FlashTemplate) engine::Instantiate(*FlashTemplate);
}

void QvInputManager::SetCurrentDevice(SharedDevice currentDevice) {
    StopVibrate();
    CurrentDevice = currentDevice ? std::move(currentDevice) : Gamepads::NullDevice();
    AbstractControls* gamepad = Scheme(ControlType::Gamepad);
    if (gamepad && CurrentDevice != Gamepads::NullDevice()) gamepad->SetDevice(CurrentDevice);
    inputLog.Info("Current device changed to {0}!", CurrentDevice->Name);
    LogActiveDevice(DeviceTypeEnum::Primary);
}

void QvInputManager::SetCurrentSecondScreenDevices(Devices devices) {
    if (devices.empty()) devices.push_back(Gamepads::NullDevice());
    CurrentSecondScreenDevices = devices;
    if (const SecondScreenManager* screen = SecondScreenManager::Instance)
        screen->SecondScreenControls->SetDevices(devices);
    inputLog.Info("Current SecondScreen device changed to {0} (and {1} more)!", devices.front()->Name,
                  devices.size() - 1);
    LogActiveDevice(DeviceTypeEnum::SecondScreen);
}

void QvInputManager::SetManualMode(bool on, Selectable* root, Selectable* currentSelectable) {
    if (on) {
        InGameManualControls->ReplaceWithNewDevices(Gamepads::Devices());
    } else {
        SetRootSelectable(root);
        Select(currentSelectable);
    }
    isExclusivelyManualMode = on;
    InGameManualControls->SetEnabled(on);
}

void QvInputManager::OnDeviceAttached(const SharedDevice& device) {
    LogDevice("Device attached", *device);
    if (isExclusivelyManualMode) InGameManualControls->ReplaceWithNewDevices(Gamepads::Devices());
}

void QvInputManager::OnDeviceDetached(const SharedDevice& device) {
    LogDevice("Device detached", *device);
    if (isExclusivelyManualMode) InGameManualControls->ReplaceWithNewDevices(Gamepads::Devices());
    if (std::erase(CurrentSecondScreenDevices, device) > 0)
        SetCurrentSecondScreenDevices(CurrentSecondScreenDevices);
    else if (device == CurrentDevice)
        SetCurrentDevice(Gamepads::NullDevice());
}

void QvInputManager::LogInputStatus() const {
    inputLog.Info("Input platform: {0}", Gamepads::PlatformName());
    inputLog.Info("Attached devices: {0}", Gamepads::Devices().size());
    for (const SharedDevice& device : Gamepads::Devices())
        inputLog.Info("{0} ({1}): {2}", device->Name, device->Meta, SupportOf(*device));
    LogActiveDevice(DeviceTypeEnum::Primary);
    LogActiveDevice(DeviceTypeEnum::SecondScreen);
}

void QvInputManager::LogActiveDevice(DeviceTypeEnum deviceType) {
    if (deviceType == DeviceTypeEnum::Primary) return LogDevice("Active device", *CurrentDevice);
    for (const SharedDevice& device : CurrentSecondScreenDevices) LogDevice("Active SecondScreen device", *device);
}

}  // namespace game
