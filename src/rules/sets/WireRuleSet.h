#pragma once

#include <map>

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

/// What the rules read of a module of plain wires. Wires count from 0, without the empty places.
class IWireModule : public virtual IRuleModule {
public:
    virtual int WireCount() const = 0;
    virtual WireColor GetColorOfWireIndex(int index) const = 0;

    int GetColorCount(WireColor color) const;
    /// -1 when no wire has the colour.
    int GetFirstIndexOfColor(WireColor color) const;
    int GetLastIndexOfColor(WireColor color) const;
};

/// A condition about the wires of one colour, which is its argument "color".
struct QueryableWireProperty : QueryableProperty {
    /// A wire of the colour is there when the condition holds, so the answer may name it.
    bool ColorAvailableForSolution = false;
    /// How many wires the condition ties up.
    int WiresInvolvedInQuery = 0;

    static const QueryableWireProperty IsExactlyOneColorWire;
    static const QueryableWireProperty MoreThanOneColorWire;
    static const QueryableWireProperty IsExactlyZeroColorWire;
    static const QueryableWireProperty LastWireIsColor;
};

/// Each answers with the index of the wire to cut.
struct WireSolutions {
    static const Solution WireIndex0, WireIndex1, WireIndex2, WireIndex3, WireIndex4, WireLast;
    static const Solution WireColorExactlyOne, WireColorCutFirst, WireColorCutLast;  ///< take "color"
};

/// Which one of three to six wires is to be cut.
class WireRuleSet : public AbstractRuleSet {
public:
    static constexpr int MIN_WIRES = 3;
    static constexpr int MAX_WIRES = 6;

    /// For each number of wires, the rules in the manual's order. The last of them always holds.
    std::map<int, std::vector<Rule>> RulesDictionary;

    int GetSolutionIndex(const IWireModule& module) const;
    std::string ToString() const override;
};

class WireRuleSetGenerator : public AbstractRuleSetGenerator<WireRuleSet> {
    WireRuleSet CreateRules(bool useDefault) override;
    std::vector<Rule> CreateRuleList(int wireCount);
    Rule CreateRule(int wireCount);
};

}  // namespace game
