/*
 * Decides whether a wire is to be cut, using a table from its four features to an instruction.
 * `ShouldWireBeSnipped` finds the wire, `GetCutInstructionForWire` looks up its state, and
 * `ShouldCut` settles the instruction against the bomb's serial number, ports or batteries. The
 * generator fills all 16 states, which the lookup relies on.
 */
#include "rules/sets/VennWireRuleSet.h"

#include <stdexcept>

#include "engine/data/Enums.h"
#include "engine/log/Logger.h"
#include "rules/logic/WidgetRules.h"

namespace game {
namespace {

const engine::Logger vennWireRuleSetLog("Rules.VennWireRuleSet");

const char* FlagText(bool flag) {
    return flag ? "True" : "False";
}

}  // namespace

std::string VennWireState::ToString() const {
    return fmt::format("Red:{0} Blue:{1} Symbol:{2} LED:{3}", FlagText(HasRed), FlagText(HasBlue), FlagText(HasSymbol),
                       FlagText(HasLED));
}

std::vector<VennWireState> VennWireRuleSet::GetStatesThatRequiresCutting() const {
    std::vector<VennWireState> states;
    for (const auto& [state, instruction] : RuleDict) {
        // Conditional instructions are left out even if their condition would hold, as no bomb is
        // consulted here.
        if (instruction == CutInstruction::Cut) states.push_back(state);
    }
    return states;
}

bool VennWireRuleSet::ShouldWireBeSnipped(const IVennWireModule& module, int indexOfCutWire, bool log) const {
    for (const VennWireFacts& wire : module.ActiveWireFacts()) {
        // The wire is matched by its own index and not by its place in the list, which holds
        // active wires only.
        if (wire.WireIndex == indexOfCutWire) return ShouldCut(module, GetCutInstructionForWire(module, wire, log));
    }
    throw std::out_of_range(fmt::format("{0} has no wire {1}.", module.ModuleName(), indexOfCutWire));
}

CutInstruction VennWireRuleSet::GetCutInstructionForWire(const IRuleModule& module, const VennWireFacts& wire,
                                                         bool log) const {
    // The colour is a set of flags, so a wire that is both red and blue sets both fields. The
    // fields must be given in the order of their declaration.
    const VennWireState state{HasFlag(wire.Color, VennWireColor::Red), HasFlag(wire.Color, VennWireColor::Blue),
                              wire.HasSymbol, wire.IsLEDOn};
    const CutInstruction instruction = RuleDict.at(state);
    // Testing the level first spares the texts and the extra `ShouldCut` call when nothing would
    // be written.
    if (log && vennWireRuleSetLog.IsEnabled(engine::LogLevel::Debug)) {
        vennWireRuleSetLog.Debug(
            "Checking cut wire: index={0}, color={1}. Red={2}, Blue={3}, Symbol={4}, LED={5}, Rule={6}, Cut={7}",
            wire.WireIndex, engine::NameOf(wire.Color), FlagText(state.HasRed), FlagText(state.HasBlue),
            FlagText(state.HasSymbol), FlagText(state.HasLED), engine::NameOf(instruction),
            FlagText(ShouldCut(module, instruction)));
    }
    return instruction;
}

// Depends on the instruction and the bomb alone, not on the wire. Two batteries are enough for the
// last case, one is not.
bool VennWireRuleSet::ShouldCut(const IRuleModule& module, CutInstruction instruction) {
    switch (instruction) {
        case CutInstruction::Cut: return true;
        case CutInstruction::DoNotCut: return false;
        case CutInstruction::CutIfSerialEven: return IsLastDigitEven(module.BombFacts().GetSerialNumber());
        case CutInstruction::CutIfParallelPortPresent: return module.BombFacts().HasParallelPort();
        case CutInstruction::CutIfTwoOrMoreBatteriesPresent: return module.BombFacts().GetTotalBatteries() >= 2;
    }
    // Reached only with a value outside the enumeration, since every case above returns.
    return false;
}

std::string VennWireRuleSet::ToString() const {
    std::string text;
    for (const auto& [state, instruction] : RuleDict) {
        text += fmt::format("[{0}]: {1}\n", state.ToString(), engine::NameOf(instruction));
    }
    return text;
}

VennWireRuleSet VennWireRuleSetGenerator::CreateRules(bool) {
    const std::vector<CutInstruction> possible = engine::ValuesOf<CutInstruction>();
    WeightedPicker<CutInstruction> cutInstructionWeights(0.1f);

    VennWireRuleSet ruleSet;
    // The state without features is fixed and takes no draw, which is why the loop starts at 1.
    ruleSet.RuleDict[VennWireState{}] = CutInstruction::Cut;
    for (int bits = 1; bits < 16; ++bits) {
        // The bits count through the states in their sorting order: 10 is 1010 in binary, so red
        // and symbol are set, blue and LED are not. This order also decides which pick goes to
        // which state, so changing it changes the rules of a seed.
        const VennWireState state{(bits & 8) != 0, (bits & 4) != 0, (bits & 2) != 0, (bits & 1) != 0};
        ruleSet.RuleDict[state] = cutInstructionWeights.Pick(possible, rand);
    }
    return ruleSet;
}

}  // namespace game
