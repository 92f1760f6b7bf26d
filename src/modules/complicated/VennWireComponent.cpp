#include "modules/complicated/VennWireComponent.h"

#include <ranges>

#include "core/ModuleTouchUI.h"
#include "engine/Engine.h"
#include "rules/Lists.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using enum VennWireColor;

/// In the order that a draw counts them.
constexpr std::array COLORS = {Red, Blue, White, RedBlue, RedWhite, BlueWhite};

VennWireColor ColorOf(const VennWireState& state) {
    if (state.HasRed) return state.HasBlue ? RedBlue : Red;
    return state.HasBlue ? Blue : White;
}

}  // namespace

ENGINE_REGISTER(VennWireComponent);

void VennWireComponent::OnStarted() {
    BombComponent::OnStarted();
    RemoveSpareWires();
    if (touchUI) BindTouchButtons();
    for (VennSnippableWire* wire : Wires) {
        if (!wire) continue;
        wire->Join(*this, std::ssize(activeWires));
        activeWires.push_back(wire);
    }
    DrawStates();
    ForceWireToCut();
    for (VennSnippableWire* wire : activeWires) wire->RemoveUnneededColors();
}

void VennWireComponent::BindTouchButtons() {
    const auto buttons = touchUI->GetComponentsInChildren<engine::Button>(engine::Search::WithInactive);
    if (buttons.size() != Wires.size()) return;
    for (std::size_t i = 0; i < Wires.size(); ++i)
        if (Wires[i]) Wires[i]->SetTouchButton(*buttons[i]);
}

void VennWireComponent::RemoveSpareWires() {
    // Two modules in three are meant to have every wire.
    const int count = std::min(MIN_WIRES + static_cast<int>(engine::Random::Logic().Value() * MAX_WIRES), MAX_WIRES);
    WireList shuffled = Wires;
    Shuffle(shuffled);
    for (VennSnippableWire* wire : shuffled | std::views::drop(count)) {
        wire->DestroyAllColors();
        engine::Destroy(&wire->Owner());
    }
}

void VennWireComponent::DrawStates() {
    engine::Random& random = engine::Random::Logic();
    for (VennSnippableWire* wire : activeWires) {
        const VennWireColor color = COLORS[random.Index(COLORS.size())];
        const bool ledOn = random.Value() > 0.5f;
        const bool symbolOn = random.Value() > 0.5f;
        wire->SetState(color, ledOn, symbolOn);
    }
}

void VennWireComponent::ForceWireToCut() {
    engine::Random& random = engine::Random::Logic();
    const std::vector<VennWireState> states = RuleManager::Instance().VennWireRuleSet()->GetStatesThatRequiresCutting();
    const VennWireState state = states[random.Index(states.size())];
    activeWires[random.Index(activeWires.size())]->SetState(ColorOf(state), state.HasLED, state.HasSymbol);
}

void VennWireComponent::Activate() {
    BombComponent::Activate();
    for (VennSnippableWire* wire : activeWires) wire->Activate();
}

std::vector<VennWireFacts> VennWireComponent::ActiveWireFacts() const {
    std::vector<VennWireFacts> facts;
    for (const VennSnippableWire* wire : activeWires) facts.push_back(wire->Facts());
    return facts;
}

bool VennWireComponent::ShouldBeSnipped(int index, bool log) const {
    return RuleManager::Instance().VennWireRuleSet()->ShouldWireBeSnipped(*this, index, log);
}

void VennWireComponent::WireSnipped(int index) {
    if (ShouldBeSnipped(index, true)) {
        logger.Debug("Wire snipped correctly: {0}!", index);
        if (!IsSolved && !IsAnyLeftToCut()) {
            logger.Debug("All wires snipped correctly!");
            HandlePass();
        }
    } else {
        logger.Debug("Wire snipped INCORRECTLY: {0}!", index);
        HandleStrike(InteractionTypeEnum::CutWire);
    }
    LogSolution();
}

bool VennWireComponent::IsAnyLeftToCut() const {
    return std::ranges::any_of(activeWires, [this](const VennSnippableWire* wire) {
        return !wire->Snipped() && ShouldBeSnipped(wire->WireIndex);
    });
}

void VennWireComponent::LogSolution() const {
    for (const VennSnippableWire* wire : activeWires)
        logger.Debug("Wire {0} should {1}be snipped. (IsSnipped={2})", wire->WireIndex,
                     ShouldBeSnipped(wire->WireIndex) ? "" : "not ", wire->Snipped());
}

std::string VennWireComponent::DescribePuzzle() const {
    std::vector<std::string> lines;
    for (const VennWireFacts& wire : ActiveWireFacts())
        lines.push_back(fmt::format("{}{}{}: {}", engine::NameOf(wire.Color), wire.IsLEDOn ? ", lamp" : "",
                                    wire.HasSymbol ? ", star" : "", ShouldBeSnipped(wire.WireIndex) ? "cut" : "leave"));
    return fmt::format("{}", fmt::join(lines, "\n"));
}

}  // namespace game
