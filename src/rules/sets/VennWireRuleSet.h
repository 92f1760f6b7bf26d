#pragma once

#include <boost/describe/class.hpp>
#include <compare>
#include <map>

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

BOOST_DEFINE_ENUM_CLASS(CutInstruction, Cut, DoNotCut, CutIfSerialEven, CutIfParallelPortPresent,
                        CutIfTwoOrMoreBatteriesPresent)

/// One region of the manual's diagram. States are ordered like four-bit numbers with red as the highest bit.
struct VennWireState {
    bool HasRed = false;
    bool HasBlue = false;
    bool HasSymbol = false;
    bool HasLED = false;

    auto operator<=>(const VennWireState&) const = default;
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(VennWireState, (), (HasRed, HasBlue, HasSymbol, HasLED), (), ())
};

/// What can be seen of one complicated wire.
struct VennWireFacts {
    int WireIndex = 0;
    VennWireColor Color = VennWireColor::None;
    bool HasSymbol = false;
    bool IsLEDOn = false;
};

class IVennWireModule : public virtual IRuleModule {
public:
    virtual std::vector<VennWireFacts> ActiveWireFacts() const = 0;
};

/// Whether a complicated wire is to be cut, by its colours, its star and its lamp.
class VennWireRuleSet : public AbstractRuleSet {
public:
    std::map<VennWireState, CutInstruction> RuleDict;

    /// The states that are cut on every bomb. The one without any feature is always among them.
    std::vector<VennWireState> GetStatesThatRequiresCutting() const;
    /// Throws when no active wire has the index.
    bool ShouldWireBeSnipped(const IVennWireModule& module, int indexOfCutWire, bool log) const;
    CutInstruction GetCutInstructionForWire(const IRuleModule& module, const VennWireFacts& wire, bool log) const;
    static bool ShouldCut(const IRuleModule& module, CutInstruction instruction);
    std::string ToString() const override;
};

class VennWireRuleSetGenerator : public AbstractRuleSetGenerator<VennWireRuleSet> {
    VennWireRuleSet CreateRules(bool useDefault) override;
};

}  // namespace game
