#include "modules/wiresequence/WireConfiguration.h"

#include <map>

#include "rules/Lists.h"
#include "rules/RuleManager.h"
#include "rules/sets/WireSequenceRuleSet.h"

namespace game {
namespace {

using Rules = WireSequenceRuleSet;
using Sequence = std::vector<WireConfiguration>;

/// Enough of each colour for a sequence that has no other.
Sequence DrawCandidates() {
    Sequence candidates;
    for (const WireColor color : {WireColor::red, WireColor::blue, WireColor::black}) {
        for (int i = 0; i < Rules::NUM_WIRES_PER_COLOUR; ++i) {
            const int to = engine::Random::Logic().Range(0, Rules::NUM_LETTERS);
            candidates.push_back({.NoWire = false, .Color = color, .To = to});
        }
    }
    return candidates;
}

void EnsureWireOnFirstPage(Sequence& sequence) {
    const auto firstWire = std::ranges::find(sequence, false, &WireConfiguration::NoWire);
    if (firstWire - sequence.begin() < Rules::NUM_PER_PAGE) return;
    std::swap(*firstWire, sequence[engine::Random::Logic().Range(0, Rules::NUM_PER_PAGE)]);
}

void NumberByColour(Sequence& sequence) {
    std::map<WireColor, int> counts;
    for (WireConfiguration& plug : sequence)
        if (!plug.NoWire) plug.Number = counts[plug.Color]++;
}

}  // namespace

bool WireConfiguration::ShouldBeSnipped() const {
    return !NoWire && RuleManager::Instance().WireSequenceRuleSet()->ShouldBeSnipped(Color, Number, To);
}

Sequence DrawWireSequence() {
    Sequence sequence = DrawCandidates();
    Shuffle(sequence);
    sequence.resize(Rules::NUM_WIRES_PER_COLOUR);
    sequence.insert(sequence.end(), Rules::NUM_PER_PAGE * Rules::BLANK_PAGE_COUNT, {.NoWire = true});
    Shuffle(sequence);
    EnsureWireOnFirstPage(sequence);
    NumberByColour(sequence);
    return sequence;
}

}  // namespace game
