#pragma once

#include "modules/parts/ModuleLayout.h"

namespace game {

class KeypadButton;

/// Which arrow of a layout takes which place in the maze's `Buttons`.
struct ButtonAssignment {
    int Index = 0;
    engine::Ptr<game::KeypadButton> KeypadButton;
};
BOOST_DESCRIBE_STRUCT(ButtonAssignment, (), (Index, KeypadButton))

/// One arrangement of the maze's screen and arrows.
class InvisibleWallsLayout : public ModuleLayout {
public:
    std::vector<ButtonAssignment> ButtonAssignments;
    engine::Ptr<engine::GameObject> ScreenOn, ScreenOff;

    void ShowScreen(bool on) const;

    BOOST_DESCRIBE_CLASS(InvisibleWallsLayout, (ModuleLayout), (ButtonAssignments, ScreenOn, ScreenOff), (), ())
};

}  // namespace game
