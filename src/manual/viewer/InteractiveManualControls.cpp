#include "manual/viewer/InteractiveManualControls.h"

#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/input/Gamepads.h"
#include "engine/input/Input.h"
#include "flow/SceneManager.h"
#include "flow/loading/LoadingOverlay.h"
#include "flow/states/SetupState.h"
#include "input/QvInputManager.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/InteractiveManualLargePageView.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

const engine::Logger manualControlsLog("Input");

constexpr float SMALLEST_PAN = 0.1f;

void BindPad(InteractiveManualActions& actions) {
    using enum engine::PadControl;
    const bool swapsButtons = AbstractPlatformUtil::Instance().SwapControllerButtons();
    actions.ChangeSelectionLeft.Bindings = {DPadLeft, LeftStickLeft};
    actions.ChangeSelectionUp.Bindings = {DPadUp, LeftStickUp};
    actions.ChangeSelectionRight.Bindings = {DPadRight, LeftStickRight};
    actions.ChangeSelectionDown.Bindings = {DPadDown, LeftStickDown};
    actions.PreviousPage.Bindings = {LeftBumper};
    actions.NextPage.Bindings = {RightBumper};
    actions.Select.Bindings = {swapsButtons ? Action2 : Action1};
    actions.Deselect.Bindings = {swapsButtons ? Action1 : Action2};
    actions.ZoomIn.Bindings = {RightTrigger};
    actions.ZoomOut.Bindings = {LeftTrigger};
    actions.PanLeft.Bindings = {RightStickLeft, LeftStickLeft};
    actions.PanUp.Bindings = {RightStickUp, LeftStickUp};
    actions.PanRight.Bindings = {RightStickRight, LeftStickRight};
    actions.PanDown.Bindings = {RightStickDown, LeftStickDown};
    actions.ToggleSideBySideView.Bindings = {Action4};
    actions.ToggleHelp.Bindings = {Start, Options, Plus, Menu, Back};
    if (InteractiveManualLargePageView::AllowHorizontalPanning) return;
    actions.PanUp.AddBinding(DPadUp);
    actions.PanDown.AddBinding(DPadDown);
}

void BindKeys(InteractiveManualActions& actions) {
    using engine::Key;
    actions.ChangeSelectionLeft.Bindings = {Key::LeftArrow};
    actions.ChangeSelectionUp.Bindings = actions.PanUp.Bindings = {Key::UpArrow};
    actions.ChangeSelectionRight.Bindings = {Key::RightArrow};
    actions.ChangeSelectionDown.Bindings = actions.PanDown.Bindings = {Key::DownArrow};
    actions.Select.Bindings = {Key::Space, Key::Return};
    actions.Deselect.Bindings = {Key::Backspace, Key::Escape};
    actions.ZoomIn.Bindings = {Key::Equals, Key::Plus, Key::KeypadPlus};
    actions.ZoomOut.Bindings = {Key::Minus, Key::KeypadMinus};
    actions.ToggleSideBySideView.Bindings = {Key::T};
    actions.ToggleHelp.Bindings = {Key::F1};
}

bool IsAtADesk() {
    return AbstractPlatformUtil::Instance().IsKeyboardInteractiveManualSupported();
}

/// On a flat screen the player is the reader. The pointer shows only with the mouse's scheme, which rests meanwhile.
void PlayWith(ControlType type, const engine::SharedDevice& device = nullptr) {
    if (AbstractPlatformUtil::Instance().IsVRMode() || QvInputManager::CurrentControlType() == type) return;
    QvInputManager::Instance->SetControlType(type);
    if (device) QvInputManager::Instance->SetCurrentDevice(device);
}

}  // namespace

ENGINE_REGISTER(InteractiveManualControls);

void InteractiveManualControls::OnCreated() {
    keyboard.Actions.Device = engine::Gamepads::NullDevice();
    if (IsAtADesk()) BindKeys(keyboard.Actions);
}

void InteractiveManualControls::OnEnabled() {
    pointer.Forget();
    const bool hasMouse = QvInputManager::CurrentControlType() == ControlType::Mouse;
    if (manual) manual->SetDeviceInUse(hasMouse ? ManualDevice::Mouse : ManualDevice::Gamepad);
}

void InteractiveManualControls::SetInteractiveManual(InteractiveManual& viewer) {
    manual = &viewer;
}

void InteractiveManualControls::ReplaceWithNewDevices(const std::vector<engine::SharedDevice>& newDevices) {
    std::vector<engine::SharedDevice> gone;
    for (const auto& [device, data] : devices)
        if (std::ranges::count(newDevices, device) == 0) gone.push_back(device);
    for (const engine::SharedDevice& device : gone) RemoveDevice(device);
    bool wasAnyAdded = false;
    for (const engine::SharedDevice& device : newDevices) wasAnyAdded |= AddDevice(device);
    if (wasAnyAdded && !std::exchange(firstDeviceAssigned, true)) StartTask(WaitAfterDeviceChange());
}

bool InteractiveManualControls::AddDevice(const engine::SharedDevice& device) {
    if (device == keyboard.Actions.Device || devices.contains(device)) return false;
    InteractiveManualActions& actions = devices[device].Actions;
    actions.Device = device;
    BindPad(actions);
    return true;
}

engine::Task InteractiveManualControls::WaitAfterDeviceChange() {
    waitAfterFirstDevice = true;
    co_await engine::EndOfFrame();
    co_await engine::EndOfFrame();
    waitAfterFirstDevice = false;
}

void InteractiveManualControls::OnStep() {
    if (waitAfterFirstDevice || !manual || !manual->IsActiveAndEnabled()) return;
    const bool isLoading = LoadingOverlay::Instance && LoadingOverlay::Instance->IsVisible();
    if (!manual->IsHelpOverlayEnabled() && (isLoading || !SelectableManager->GetCurrentParent())) return;

    NoteDeviceInUse();
    Read(keyboard);
    for (auto& [device, data] : devices) Read(data);
    if (IsAtADesk()) {
        pointer.Step(*manual);
        if (ManualPointer::GoesBack()) GoBack();
    }
    if (std::exchange(hasExited, false)) RemoveAllDevices();
}

void InteractiveManualControls::NoteDeviceInUse() const {
    const bool hasExpertNoPad = AbstractPlatformUtil::Instance().IsVRMode() && IsAtADesk() && devices.empty();
    if (hasExpertNoPad && manual->DeviceInUse() == ManualDevice::Gamepad)
        manual->SetDeviceInUse(ManualDevice::Keyboard);
    if (IsAtADesk() && ManualPointer::IsInUse()) {
        manual->SetDeviceInUse(ManualDevice::Mouse);
        PlayWith(ControlType::Mouse);
    }
    if (IsAtADesk() && engine::Input::AnyKeyWentDown()) manual->SetDeviceInUse(ManualDevice::Keyboard);
    for (const auto& [device, data] : devices)
        if (device->AnyControlWasPressed()) {
            manual->SetDeviceInUse(ManualDevice::Gamepad);
            PlayWith(ControlType::Gamepad, device);
        }
}

void InteractiveManualControls::Read(DeviceActionsAndData& device) {
    const InteractiveManualActions& actions = device.Actions;
    if (manual->IsHelpOverlayEnabled()) {
        if (actions.ToggleHelp.WasPressed() || actions.Deselect.WasPressed()) GoBack();
        return;
    }

    const Direction before = device.Push.Current();
    if (device.Push.Follow(actions.ChangeSelection.Value())) {
        SelectableManager->HandleDirectionChange(device.Push.Current(), false);
        manualControlsLog.Debug("Selecting based on direction input (dir: {0}, curDir: {1})",
                                engine::NameOf(device.Push.Current()), engine::NameOf(before));
    }
    if (actions.Select.WasPressed()) SelectableManager->HandleInteract();

    if (manual->CurrentView() == InteractiveManual::ViewEnum::LargePages) {
        ReadPages(actions);
        ReadPan(actions);
    } else if (actions.ToggleHelp.WasPressed()) {
        manual->ToggleHelpOverlay();
    } else if (actions.Deselect.WasPressed()) {
        GoBack();
    }
}

void InteractiveManualControls::ReadPages(const InteractiveManualActions& actions) const {
    InteractiveManualLargePageView& pages = *manual->LargePageView;
    const float fullZoom = engine::Time::Delta() * ZoomScaleFactor;
    if (actions.PreviousPage.WasPressed())
        pages.TurnTowards(-1);
    else if (actions.NextPage.WasPressed())
        pages.TurnTowards(1);
    else if (actions.Deselect.WasPressed())
        pages.SwitchToGridView();
    else if (actions.ZoomIn.Value() > ZoomThreshold)
        pages.Zoom(actions.ZoomIn.Value() * fullZoom);
    else if (actions.ZoomOut.Value() > ZoomThreshold)
        pages.Zoom(-actions.ZoomOut.Value() * fullZoom);
    else if (actions.ToggleSideBySideView.WasPressed())
        pages.ToggleSideBySideView();
    else if (actions.ToggleHelp.WasPressed())
        manual->ToggleHelpOverlay();
}

void InteractiveManualControls::ReadPan(const InteractiveManualActions& actions) const {
    const engine::Vec2 push = actions.Pan.Value() * engine::Vec2(1, -1);
    if (glm::length(push) <= SMALLEST_PAN) return;
    const engine::Vec2 pan = glm::clamp(push * engine::Time::Delta(), -0.5f, 0.5f) * PanScaleFactor;
    if (std::abs(pan.x) < std::abs(pan.y)) manual->LargePageView->Pan(pan.x, pan.y);
}

void InteractiveManualControls::GoBack() {
    if (manual->IsHelpOverlayEnabled())
        manual->ToggleHelpOverlay();
    else if (manual->CurrentView() == InteractiveManual::ViewEnum::LargePages)
        manual->LargePageView->SwitchToGridView();
    else if (!AbstractPlatformUtil::Instance().IsVRMode() && SceneManager::Instance &&
             SceneManager::Instance->SetupState)
        hasExited |= SceneManager::Instance->SetupState->ExitInGameManual();
}

}  // namespace game
