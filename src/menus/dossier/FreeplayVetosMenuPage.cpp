#include "menus/dossier/FreeplayVetosMenuPage.h"

#include "engine/Engine.h"
#include "engine/text/Locale.h"
#include "engine/text/Text.h"
#include "menus/dossier/MenuEntry.h"
#include "platform/localization/Localization.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/missions/MissionUtil.h"

namespace game {
namespace {

std::vector<ComponentTypeEnum>& VetoSlots() {
    return PlayerSettingsManager::Instance().PlayerSettings().AccessibilitySettings.AccessibilityVeto;
}

}  // namespace

ENGINE_REGISTER(FreeplayVetosMenuPage);

void FreeplayVetosMenuPage::Initialize() {
    MenuPage::Initialize();
    solvableTypes = MissionUtil::GetBaseGameSpecialComponentList(SpecialComponentTypeEnum::ALL_SOLVABLE);
    std::ranges::sort(solvableTypes, {}, [](ComponentTypeEnum kind) {
        return engine::Locale::Current().SortKey(MissionUtil::GetLocalizedModuleName(kind));
    });
    solvableTypes.insert(solvableTypes.begin(), ComponentTypeEnum::Empty);
}

void FreeplayVetosMenuPage::CreateRows() {
    for (int slot = 0; slot < std::ssize(Vetos); ++slot)
        AddRow(*Vetos[slot]->MinusEntry, std::bind_front(&FreeplayVetosMenuPage::DecreaseVeto, this, slot),
               *Vetos[slot]->PlusEntry, std::bind_front(&FreeplayVetosMenuPage::IncreaseVeto, this, slot));
}

void FreeplayVetosMenuPage::UpdateText() {
    for (std::size_t slot = 0; slot < std::min(Vetos.size(), VetoSlots().size()); ++slot)
        Localization::SetTerm(MissionUtil::GetTermForModuleName(VetoSlots()[slot]), Vetos[slot]->Value->Owner());
}

bool FreeplayVetosMenuPage::DecreaseVeto(int slot) {
    Log(fmt::format("DecreaseVeto {}", slot));
    return ChangeVeto(slot, CycleDirection::Backward, *Vetos.at(slot)->MinusEntry);
}

bool FreeplayVetosMenuPage::IncreaseVeto(int slot) {
    Log(fmt::format("IncreaseVeto {}", slot));
    return ChangeVeto(slot, CycleDirection::Forward, *Vetos.at(slot)->PlusEntry);
}

bool FreeplayVetosMenuPage::ChangeVeto(int slot, CycleDirection direction, const MenuEntry& button) {
    if (slot < std::ssize(VetoSlots())) VetoSlots()[slot] = CycleVeto(slot, direction);
    return AnswerPress(button);
}

ComponentTypeEnum FreeplayVetosMenuPage::CycleVeto(int slot, CycleDirection direction) const {
    const ComponentTypeEnum current = VetoSlots().at(slot);
    const auto found = std::ranges::find(solvableTypes, current);
    const std::ptrdiff_t place = found != solvableTypes.end() ? found - solvableTypes.begin() : -1;
    const int step = direction == CycleDirection::Forward ? 1 : -1;

    for (auto tried = place + step; tried >= 0 && tried < std::ssize(solvableTypes); tried += step) {
        const ComponentTypeEnum kind = solvableTypes[tried];
        if (kind == ComponentTypeEnum::Empty || std::ranges::count(VetoSlots(), kind) == 0) return kind;
    }
    return current;
}

}  // namespace game
