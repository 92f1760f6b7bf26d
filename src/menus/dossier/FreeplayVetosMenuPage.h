#pragma once

#include "menus/dossier/StepperMenuPage.h"
#include "progress/missions/ComponentTypeEnum.h"

namespace game {

/// The slots for kinds of module that freeplay never deals. Each steps through the kinds that no other slot holds.
class FreeplayVetosMenuPage : public StepperMenuPage {
public:
    enum class CycleDirection { Forward, Backward };

    std::vector<engine::Ptr<MenuEntryPlusMinus>> Vetos;  ///< a line for each slot

    FreeplayVetosMenuPage() { menuTerm = "Dossier/label_accessibilityVetos"; }

    void Initialize() override;
    bool DecreaseVeto(int slot);
    bool IncreaseVeto(int slot);
    /// What the slot would hold after a step. At either end of the order it stays.
    ComponentTypeEnum CycleVeto(int slot, CycleDirection direction) const;
    void UpdateText() override;

private:
    void CreateRows() override;
    bool ChangeVeto(int slot, CycleDirection direction, const MenuEntry& button);

    /// `Empty`, then the kinds by their names in the language in which the page was made.
    std::vector<ComponentTypeEnum> solvableTypes;

    BOOST_DESCRIBE_CLASS(FreeplayVetosMenuPage, (StepperMenuPage), (Vetos), (), ())
};

}  // namespace game
