#include "modules/wiresequence/WireSequencePage.h"

#include "core/ModuleTouchUI.h"
#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "modules/wiresequence/WireSequenceComponent.h"
#include "modules/wiresequence/WireSequenceWire.h"
#include "rules/sets/WireSequenceRuleSet.h"

namespace game {
namespace {

const engine::Logger wireSequencePageLog("WireSequencePage");

constexpr int ROWS = WireSequenceRuleSet::NUM_PER_PAGE;

}  // namespace

ENGINE_REGISTER(WireSequencePage);

void WireSequencePage::InitPage(WireSequenceComponent& module, int pageIndex, const ModuleTouchUI* touchUI) {
    const int startIndex = pageIndex * ROWS;
    parentComponent = &module;
    plugs = std::span(module.WireSequence).subspan(startIndex, ROWS);

    std::vector<engine::Button*> buttons;
    if (touchUI) buttons = touchUI->GetComponentsInChildren<engine::Button>(engine::Search::WithInactive);
    const std::array<engine::Text*, ROWS> labels{OneText, TwoText, ThreeText};

    for (int row = 0; row < ROWS; ++row) {
        labels[row]->Content = std::to_string(startIndex + row + 1);
        WireConfiguration& plug = plugs[row];
        if (plug.NoWire) continue;
        plug.Wire = Wires.at(row * WireSequenceRuleSet::NUM_LETTERS + plug.To);
        plug.Wire->OnSnippedEvent.Add(this, &WireSequencePage::OnWireSnipped);
        plug.Wire->Owner().SetActive(true);
        plug.Wire->SetColor(plug.Color);
        if (buttons.size() == ROWS) plug.Wire->SetTouchButton(*buttons[row]);
    }
    DestroyHiddenWires();
}

void WireSequencePage::DestroyHiddenWires() {
    for (const WireSequenceWire* wire : Wires)
        if (wire && !wire->Owner().IsActiveSelf()) engine::Destroy(&wire->Owner());
}

const std::vector<WireConfiguration>& WireSequencePage::WireSequence() const {
    return parentComponent->WireSequence;
}

bool WireSequencePage::IsValid() const {
    return std::ranges::all_of(plugs, [](const auto& plug) { return plug.IsSnipped || !plug.ShouldBeSnipped(); });
}

void WireSequencePage::OnWireSnipped(SnippableWire& wire) {
    // Only the wires of its own plugs report to a page.
    WireConfiguration& plug =
        *std::ranges::find_if(plugs, [&](const auto& other) { return other.Wire.Get() == &wire; });
    plug.IsSnipped = true;
    const bool isRight = plug.ShouldBeSnipped();
    wireSequencePageLog.Info("Snipped wire of color {0} (occurrence: {1}) to index {2}. Should have cut: {3}",
                             engine::NameOf(plug.Color), plug.Number, plug.To, isRight ? "True" : "False");
    if (!isRight) parentComponent->HandleStrike(InteractionTypeEnum::CutWire);
}

}  // namespace game
