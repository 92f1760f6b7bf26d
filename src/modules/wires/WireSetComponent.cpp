#include "modules/wires/WireSetComponent.h"

#include "engine/Engine.h"
#include "modules/wires/WireSetUI.h"
#include "rules/Lists.h"
#include "rules/RuleManager.h"

namespace game {

ENGINE_REGISTER(WireSetComponent);

void WireSetComponent::OnStarted() {
    BombComponent::OnStarted();
    RemoveSpareWires();
    for (int i = 0; i < WireCount(); ++i) {
        wires[i]->Join(*this, i);
        wires[i]->SetRandomColor();
    }
    if (auto* overlay = dynamic_cast<WireSetUI*>(touchUI.Get())) overlay->ConfigureForComponent(wires);
}

void WireSetComponent::RemoveSpareWires() {
    engine::Random& random = engine::Random::Logic();
    // Half of all modules are meant to have every wire.
    const int count = std::min(MIN_WIRES + static_cast<int>(random.Value() * MAX_WIRES), MAX_WIRES);
    logger.Debug("Num wires: {0} Removing {1} wires...", count, WireCount() - count);
    while (WireCount() > count) {
        const int index = random.Index(wires.size());
        const SnippableWire* wire = TakeAt(wires, index);
        logger.Debug("Removing wire {0} at index {1}", wire->Name(), index);
        engine::Destroy(&wire->Owner());
    }
    logger.Debug("Wires.Count is now {0}", WireCount());
}

int WireSetComponent::GetSolutionIndex() const {
    return RuleManager::Instance().WireRuleSet()->GetSolutionIndex(*this);
}

void WireSetComponent::WireSnipped(int index) {
    const int solution = GetSolutionIndex();
    if (index != solution) {
        logger.Debug("Wrong wire snipped: {0} but solution is {1}!", index, solution);
        HandleStrike(InteractionTypeEnum::CutWire);
    } else if (!IsSolved) {
        logger.Debug("Correct wire snipped: {0}!", index);
        HandlePass();
    }
}

std::string WireSetComponent::DescribePuzzle() const {
    std::vector<std::string> colors;
    for (const SnippableWire* wire : wires) colors.push_back(engine::NameOf(wire->GetColor()));
    return fmt::format("wires: {}\ncut: {}", fmt::join(colors, " "), GetSolutionIndex() + 1);
}

}  // namespace game
