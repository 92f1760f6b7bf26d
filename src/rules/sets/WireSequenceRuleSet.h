#pragma once

#include <array>

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

/// Whether a wire of a sequence is to be cut, by its colour, by how many of that colour came before it, and by the
/// letter that it leads to.
class WireSequenceRuleSet : public AbstractRuleSet {
public:
    static constexpr int NUM_PAGES = 4;
    static constexpr int NUM_PER_PAGE = 3;
    static constexpr int NUM_COLOURS = 3;
    static constexpr int NUM_LETTERS = 3;
    static constexpr int BLANK_PAGE_COUNT = 1;
    static constexpr int NUM_WIRES_PER_COLOUR = NUM_PER_PAGE * (NUM_PAGES - BLANK_PAGE_COUNT);

    /// For each occurrence of a colour the letters to cut, such as "AC"; empty for never.
    using Table = std::array<std::string, NUM_WIRES_PER_COLOUR>;

    /// The manual's term for each occurrence.
    std::vector<std::string> RedTerms, BlueTerms, BlackTerms;

    WireSequenceRuleSet() = default;
    WireSequenceRuleSet(Table red, Table blue, Table black);

    /// `number` is how many wires of the colour came before; `to` is 0 for A, 1 for B, 2 for C.
    bool ShouldBeSnipped(WireColor color, int number, int to) const;
    /// Colours without a table of their own go by the red one.
    const Table& WiresToSnip(WireColor color) const;
    static std::string GetTermForCutRule(const std::string& letters);
    std::string ToString() const override;

private:
    Table redWiresToSnip, blueWiresToSnip, blackWiresToSnip;
};

class WireSequenceRuleSetGenerator : public AbstractRuleSetGenerator<WireSequenceRuleSet> {
    WireSequenceRuleSet CreateRules(bool useDefault) override;
    WireSequenceRuleSet::Table DrawTable();
};

}  // namespace game
