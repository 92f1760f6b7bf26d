#pragma once

#include "engine/scene/Component.h"

namespace game {

class CharSpinner;
class Selectable;

/// Which button of a layout fills which cell of the module's grid.
struct SelectableAssignment {
    int Index = 0;
    engine::Ptr<game::Selectable> Selectable;
};
BOOST_DESCRIBE_STRUCT(SelectableAssignment, (), (Index, Selectable))

/// One arrangement of the password's spinners. The module has two, one with larger keys for fingers, and keeps the one
/// that suits the controls.
class PasswordLayout : public engine::Component {
public:
    std::vector<engine::Ptr<CharSpinner>> Spinners;  ///< from left to right
    engine::Ptr<engine::GameObject> DisplayOn, DisplayOff;
    engine::Ptr<Selectable> ParentModuleSelectable;
    std::vector<SelectableAssignment> SelectableAssignments;

    /// Enters its buttons in the module's grid.
    void AssignSelectables();
    void Activate() { ShowDisplay(true); }
    /// What the spinners spell, in reading order.
    std::string GetCurrentWord() const;

private:
    void OnStarted() override { ShowDisplay(false); }

    void ShowDisplay(bool on);

    BOOST_DESCRIBE_CLASS(PasswordLayout, (engine::Component),
                         (Spinners, DisplayOn, DisplayOff, ParentModuleSelectable, SelectableAssignments), (), ())
};

}  // namespace game
