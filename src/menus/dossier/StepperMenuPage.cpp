#include "menus/dossier/StepperMenuPage.h"

#include "engine/Engine.h"
#include "input/QvInputManager.h"
#include "menus/dossier/MenuEntry.h"

namespace game {

void StepperMenuPage::CreateEntries() {
    CreateRows();
    backEntry = &AddBackEntry();
}

void StepperMenuPage::AddRow(MenuEntry& minus, Handler onMinus, MenuEntry& plus, Handler onPlus) {
    minus.OnInteract.Add(this, std::move(onMinus));
    plus.OnInteract.Add(this, std::move(onPlus));
    entryList.insert(entryList.end(), {&minus, &plus});
}

void StepperMenuPage::PositionEntries() {
    if (!BackEntryTransform) return;
    backEntry->Owner().SetLocalPosition(BackEntryTransform->LocalPosition());
    backEntry->Owner().SetLocalRotation(BackEntryTransform->LocalRotation());
    engine::Destroy(BackEntryTransform);
}

void StepperMenuPage::SetupSelectionHierarchy() {
    const std::vector<MenuEntry*> entries = VisibleEntries();
    std::vector<Selectable*> cells(entries.begin(), entries.end());
    cells.push_back(backEntry);
    SetGrid(cells, 2);
}

bool StepperMenuPage::AnswerPress(const MenuEntry& button) {
    UpdateText();
    NoteChange();
    QvInputManager::Instance->AddInteractionPunch(button.Owner().Position(), HapticType::DossierPress,
                                                  /*punchAmplitudeModifier=*/1, /*punchDuration=*/0.75f,
                                                  /*punchOscillationPeriod=*/0.3f);
    return false;
}

}  // namespace game
