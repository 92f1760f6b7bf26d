#pragma once

#include "engine/input/ActionSet.h"

namespace game {

/// What a gamepad can do in a room, bound as the platform wants it.
struct DefuserActions : engine::ActionSet {
    Action ChangeSelectionLeft{*this, "Change Selection Left"};
    Action ChangeSelectionRight{*this, "Change Selection Right"};
    Action ChangeSelectionUp{*this, "Change Selection Up"};
    Action ChangeSelectionDown{*this, "Change Selection Down"};
    TwoAxisAction ChangeSelection{ChangeSelectionLeft, ChangeSelectionRight, ChangeSelectionDown, ChangeSelectionUp};
    Action RotateLeft{*this, "Rotate Left"};
    Action RotateRight{*this, "Rotate Right"};
    Action RotateUp{*this, "Rotate Up"};
    Action RotateDown{*this, "Rotate Down"};
    TwoAxisAction Rotate{RotateLeft, RotateRight, RotateDown, RotateUp};
    Action Select{*this, "Select"};
    Action Deselect{*this, "Deselect"};
    Action LookAroundToggle{*this, "Look Around Toggle"};
    Action InspectToggle{*this, "Inspect Toggle"};
    Action Menu{*this, "Menu"};

    static engine::PadControl ConfirmButton();
    static engine::PadControl CancelButton();

    DefuserActions();
};

}  // namespace game
