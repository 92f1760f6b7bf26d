#pragma once

#include "menus/dossier/MenuPage.h"

namespace game {

/// Base of the pages whose lines are authored: rows of a minus and a plus, and "Back" across both columns.
class StepperMenuPage : public MenuPage {
public:
    /// A direct child that keeps the place of "Back" until that is made.
    engine::Ptr<engine::GameObject> BackEntryTransform;

protected:
    virtual void CreateRows() = 0;

    void AddRow(MenuEntry& minus, Handler onMinus, MenuEntry& plus, Handler onPlus);
    /// Ends a press, also one that could change nothing.
    bool AnswerPress(const MenuEntry& button);

private:
    void CreateEntries() override;
    void PositionEntries() override;
    void SetupSelectionHierarchy() override;

    engine::Ptr<MenuEntry> backEntry;

    BOOST_DESCRIBE_CLASS(StepperMenuPage, (MenuPage), (BackEntryTransform), (), ())
};

}  // namespace game
