#pragma once

#include "engine/scene/Component.h"

namespace game {

class Selectable;

/// Which button of a layout fills which cell of the module's grid.
struct SelectableAssignment {
    int Index = 0;
    engine::Ptr<game::Selectable> Selectable;
};
BOOST_DESCRIBE_STRUCT(SelectableAssignment, (), (Index, Selectable))

/// One arrangement of a module's buttons. Such a module has one for fingers and one for all other controls, and keeps
/// the one that it needs.
class ModuleLayout : public engine::Component {
public:
    engine::Ptr<Selectable> ParentModuleSelectable;
    std::vector<SelectableAssignment> SelectableAssignments;

    /// Enters the buttons of the layout that suits the controls in the module's grid, and destroys the other.
    template <class Layout>
    static Layout* KeepOne(Layout& touchLayout, Layout& defaultLayout) {
        return static_cast<Layout*>(&Choose(touchLayout, defaultLayout));
    }

private:
    static ModuleLayout& Choose(ModuleLayout& touchLayout, ModuleLayout& defaultLayout);
    void AssignSelectables() const;

    BOOST_DESCRIBE_CLASS(ModuleLayout, (engine::Component), (ParentModuleSelectable, SelectableAssignments), (), ())
};

}  // namespace game
