#include "manual/secondscreen/SecondScreenInteractiveManual.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "flow/loading/LoadingOverlay.h"
#include "input/QvInputManager.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/web/ManualSharingUtil.h"
#include "menus/animation/MenuAnimationHelper.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::Gamepads;

const engine::Logger secondManualLog("SecondScreenInteractiveManual");

bool HasDefuserChosenControls() {
    return QvInputManager::CurrentDevice != Gamepads::NullDevice() || QvInputManager::IsMotionControlMode();
}

bool HasExpertPad() {
    return QvInputManager::CurrentSecondScreenDevices != QvInputManager::Devices{Gamepads::NullDevice()};
}

void ShowAnimated(engine::GameObject& object, bool isShown) {
    object.SetActive(isShown);
    if (isShown) MenuAnimationHelper::CancelAndAnimateIn(object);
}

}  // namespace

ENGINE_REGISTER(SecondScreenInteractiveManual);

void SecondScreenInteractiveManual::OnCreated() {
    InteractiveManual = &engine::Instantiate(*InteractiveManualTemplate, &Owner(), engine::Hide);
    InteractiveManual->SelectableManager = SecondScreenManager::Instance->SelectableManager;
    LoadingOverlayImage->FadeOut();
}

void SecondScreenInteractiveManual::OnStarted() {
    LoadingOverlay& loading = *LoadingOverlay::Instance;
    loading.OnLoadingOverlayEnabled.Add(this, [this] { LoadingOverlayImage->FadeIn(); });
    loading.OnLoadingOverlayDisabled.Add(this, [this] { LoadingOverlayImage->FadeOut(); });
}

void SecondScreenInteractiveManual::OnEnabled() {
    using enum StateEnum;
    ChangeState(!SecondScreenManager::Instance->IsInitialLoadComplete ? Loading
                : !HasDefuserChosenControls()                         ? WaitingForPrimaryInput
                : !HasExpertPad()                                     ? WaitingForSecondScreenInput
                                                                      : SecondScreenInputAcquired);
}

void SecondScreenInteractiveManual::OnStep() {
    using enum StateEnum;
    if (currentState == Loading) {
        if (SecondScreenManager::Instance->IsInitialLoadComplete) ChangeState(WaitingForPrimaryInput);
    } else if (currentState == WaitingForPrimaryInput && HasDefuserChosenControls()) {
        if (LoadingOverlay::Instance->IsVisible())
            WaitingForVRInstructions->SetActive(false);
        else
            ChangeState(WaitingForSecondScreenInput);
    } else if (currentState == WaitingForSecondScreenInput && HasExpertPressed()) {
        ChangeState(SecondScreenInputAcquired);
        if (currentState == SecondScreenInputAcquired) InteractiveManual->ShowGridView();
    } else if (currentState == SecondScreenInputAcquired && !HasExpertPad()) {
        ClaimPad();  // the keyboard opened the manual, or the pad has gone
    }
}

bool SecondScreenInteractiveManual::HasExpertPressed() {
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    if (!platform.IsControlTypeSupported(ControlType::Gamepad)) return false;
    if (platform.AutomaticallyAssignControllers())
        return std::ranges::any_of(QvInputManager::CurrentSecondScreenDevices,
                                   [](const engine::SharedDevice& pad) { return pad->AnyButtonWasPressed(); });

    // Whoever wears a headset has no use for the keyboard, and the viewer listens to it.
    if (platform.IsKeyboardInteractiveManualSupported() && engine::Input::WentUp(engine::Key::Return)) return true;
    return ClaimPad();
}

bool SecondScreenInteractiveManual::ClaimPad() {
    const engine::SharedDevice pad = Gamepads::ActiveDevice();
    // A defuser whose pad has gone may take any of the others.
    const bool mayBeDefusers = pad == QvInputManager::CurrentDevice || !HasDefuserChosenControls();
    if ((mayBeDefusers && !QvInputManager::IsMotionControlMode()) || !pad->AnyButtonWasPressed()) return false;
    QvInputManager::Instance->SetCurrentSecondScreenDevices({pad});
    return true;
}

void SecondScreenInteractiveManual::Restart() {
    if (!InteractiveManual) return;
    if (currentState == StateEnum::SecondScreenInputAcquired) InteractiveManual->Reset();
    ChangeState(StateEnum::WaitingForSecondScreenInput);
}

void SecondScreenInteractiveManual::ChangeState(StateEnum newState) {
    using enum StateEnum;
    secondManualLog.Debug("Changing state from {0} to {1}", engine::NameOf(currentState), engine::NameOf(newState));
    if (newState == WaitingForPrimaryInput && AbstractPlatformUtil::Instance().AutomaticallyAssignControllers()) {
        newState = WaitingForSecondScreenInput;
        secondManualLog.Debug("No need to wait for primary input on PS4 - skipping to {0}", engine::NameOf(newState));
    }
    if (newState == SecondScreenInputAcquired && ManualSharingUtil::TellWebPageUnlessPrinted())
        newState = WaitingForSecondScreenInput;
    currentState = newState;
    InteractiveManual->Owner().SetActive(newState == SecondScreenInputAcquired);
    Logo->SetActive(newState != SecondScreenInputAcquired);
    ShowAnimated(*WaitingForVRInstructions, newState == WaitingForPrimaryInput);
    ShowAnimated(*VRReadyInstructions, newState == WaitingForSecondScreenInput);
}

}  // namespace game
