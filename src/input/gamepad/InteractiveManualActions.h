#pragma once

#include "engine/input/ActionSet.h"

namespace game {

/// What can be done in the in-game manual. The manual's controls bind them.
struct InteractiveManualActions : engine::ActionSet {
    Action ChangeSelectionLeft{*this, "Change Selection Left"};
    Action ChangeSelectionRight{*this, "Change Selection Right"};
    Action ChangeSelectionUp{*this, "Change Selection Up"};
    Action ChangeSelectionDown{*this, "Change Selection Down"};
    TwoAxisAction ChangeSelection{ChangeSelectionLeft, ChangeSelectionRight, ChangeSelectionDown, ChangeSelectionUp};
    Action PreviousPage{*this, "Previous Page"};
    Action NextPage{*this, "Next Page"};
    Action Select{*this, "Select"};
    Action Deselect{*this, "Deselect"};
    Action ZoomIn{*this, "Zoom In"};
    Action ZoomOut{*this, "Zoom Out"};
    Action PanLeft{*this, "Pan Left"};
    Action PanRight{*this, "Pan Right"};
    Action PanUp{*this, "Pan Up"};
    Action PanDown{*this, "Pan Down"};
    TwoAxisAction Pan{PanLeft, PanRight, PanDown, PanUp};
    Action ToggleSideBySideView{*this, "Toggle SideBySide View"};
    Action ToggleHelp{*this, "Toggle Help"};
};

}  // namespace game
