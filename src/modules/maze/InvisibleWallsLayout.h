#pragma once

#include "engine/scene/Component.h"

namespace game {

class InvisibleWallsComponent;
class KeypadButton;
class Selectable;

/// One arrangement of the maze's screen and arrows. The module has one for fingers and one for all other controls,
/// and keeps the one that it needs.
class InvisibleWallsLayout : public engine::Component {
public:
    /// A place in the module's `Buttons`.
    struct ButtonAssignment {
        int Index = 0;
        engine::Ptr<game::KeypadButton> KeypadButton;

        BOOST_DESCRIBE_CLASS(ButtonAssignment, (), (Index, KeypadButton), (), ())
    };
    /// A cell in the grid of the module's `Selectable`.
    struct SelectableAssignment {
        int Index = 0;
        engine::Ptr<game::Selectable> Selectable;

        BOOST_DESCRIBE_CLASS(SelectableAssignment, (), (Index, Selectable), (), ())
    };

    engine::Ptr<InvisibleWallsComponent> ParentModule;
    engine::Ptr<Selectable> ParentModuleSelectable;
    std::vector<ButtonAssignment> ButtonAssignments;
    std::vector<SelectableAssignment> SelectableAssignments;
    engine::Ptr<engine::GameObject> ScreenOn;
    engine::Ptr<engine::GameObject> ScreenOff;

    /// Hands its buttons to the module.
    void Init();

    BOOST_DESCRIBE_CLASS(InvisibleWallsLayout, (engine::Component),
                         (ParentModule, ParentModuleSelectable, ButtonAssignments, SelectableAssignments, ScreenOn,
                          ScreenOff),
                         (), ())
};

}  // namespace game
