#include "input/gamepad/DefuserActions.h"

#include "platform/AbstractPlatformUtil.h"

namespace game {

using engine::PadControl;

PadControl DefuserActions::ConfirmButton() {
    return AbstractPlatformUtil::Instance().SwapControllerButtons() ? PadControl::Action2 : PadControl::Action1;
}

PadControl DefuserActions::CancelButton() {
    return AbstractPlatformUtil::Instance().SwapControllerButtons() ? PadControl::Action1 : PadControl::Action2;
}

DefuserActions::DefuserActions() {
    using enum PadControl;
    ChangeSelectionLeft.Bindings = {DPadLeft, LeftStickLeft};
    ChangeSelectionUp.Bindings = {DPadUp, LeftStickUp};
    ChangeSelectionRight.Bindings = {DPadRight, LeftStickRight};
    ChangeSelectionDown.Bindings = {DPadDown, LeftStickDown};
    RotateLeft.Bindings = {RightStickLeft};
    RotateUp.Bindings = {RightStickUp};
    RotateRight.Bindings = {RightStickRight};
    RotateDown.Bindings = {RightStickDown};
    Select.Bindings = {ConfirmButton()};
    Deselect.Bindings = {CancelButton()};
    this->Menu.Bindings = {Start, Options, Plus, PadControl::Menu};
    Action& shoulders =
        AbstractPlatformUtil::Instance().IsInspectRotationSupported() ? InspectToggle : LookAroundToggle;
    shoulders.Bindings = {LeftTrigger, RightTrigger, LeftBumper, RightBumper};
}

}  // namespace game
