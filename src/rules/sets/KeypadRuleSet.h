#pragma once

#include <span>

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

/// What the rules read of one button of a keypad.
struct KeypadButtonFacts {
    std::string Symbol;
    bool IsStayingDown = false;
};

/// Columns of glyphs. A keypad shows four glyphs of one column, to be pressed in that column's order.
class KeypadRuleSet : public AbstractRuleSet {
public:
    std::vector<std::vector<std::string>> PrecedenceLists;
    /// For the export: a picture's file name for each glyph, laid out like the columns.
    std::vector<std::vector<std::string>> FileNames;

    /// Draws a column from the global stream.
    int GetPListIndex() const;
    /// Draws different glyphs of a column from the global stream.
    std::vector<std::string> GetSymbols(int column, int count) const;

    /// Whether the press is in order.
    bool ButtonPushed(int column, int pushed, std::span<const KeypadButtonFacts> buttons) const;
    /// The button to press next; 0 when all are down.
    int GetNextSolutionIndex(int column, std::span<const KeypadButtonFacts> buttons) const;
    /// The button that is up and whose turn comes last.
    int GetNextStrikeIndex(int column, std::span<const KeypadButtonFacts> buttons) const;
    std::string ToString() const override;

private:
    int PositionOf(int column, const KeypadButtonFacts& button) const;
};

class KeypadRuleSetGenerator : public AbstractRuleSetGenerator<KeypadRuleSet> {
public:
    static constexpr int MAX_LISTS = 6;
    static constexpr int MAX_SYMBOLS = 7;
    /// How many glyphs a column takes over from earlier ones.
    static constexpr int OVERLAP = 3;

private:
    KeypadRuleSet CreateRules(bool useDefault) override;
    std::vector<std::string> DrawColumn(std::vector<std::string>& pool, std::vector<std::string>& used);
};

}  // namespace game
