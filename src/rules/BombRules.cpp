/*
 * Builds all rule sets of one edition from a single seed and prints them to the debug log. Each
 * set comes from a new generator and has its texts built right after, so a finished object needs
 * no further set-up.
 */
#include "rules/BombRules.h"

#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger bombRulesLog("Rules.BombRules");

template <class Generator, class RuleSet>
void Generate(RuleSet& ruleSet, int seed) {
    ruleSet = Generator().GenerateRuleSet(seed);
    // Has to follow the assignment, which would replace texts that were cached before it.
    ruleSet.CacheStringValues();
}

}  // namespace

// Each set draws from a stream of its own, so the order decides only which of several faults is named.
BombRules::BombRules(game::ManualMetaData edition) : ManualMetaData(std::move(edition)) {
    // Read from the member, as the parameter has been moved from.
    const int seed = ManualMetaData.Seed;
    Generate<WireRuleSetGenerator>(WireRuleSet, seed);
    Generate<WhosOnFirstRuleSetGenerator>(WhosOnFirstRuleSet, seed);
    Generate<MemoryRuleSetGenerator>(MemoryRuleSet, seed);
    Generate<KeypadRuleSetGenerator>(KeypadRuleSet, seed);
    Generate<NeedyKnobRuleSetGenerator>(NeedyKnobRuleSet, seed);
    Generate<ButtonRuleSetGenerator>(ButtonRuleSet, seed);
    Generate<WireSequenceRuleSetGenerator>(WireSequenceRuleSet, seed);
    Generate<PasswordRuleSetGenerator>(PasswordRuleSet, seed);
    Generate<MorseCodeRuleSetGenerator>(MorseCodeRuleSet, seed);
    Generate<VennWireRuleSetGenerator>(VennWireRuleSet, seed);
    Generate<MazeRuleSetGenerator>(MazeRuleSet, seed);
    Generate<SimonRuleSetGenerator>(SimonRuleSet, seed);
}

void BombRules::PrintRules() const {
    // Arguments are built before Debug is called, so without this return every set would be turned
    // into text even with the log off.
    if (!bombRulesLog.IsEnabled(engine::LogLevel::Debug)) return;
    // In the order of the manual.
    const std::pair<const char*, const AbstractRuleSet&> chapters[] = {
        {"WireSet", WireRuleSet},
        {"Button", ButtonRuleSet},
        {"Keypad", KeypadRuleSet},
        {"Simon", SimonRuleSet},
        {"Who's On First", WhosOnFirstRuleSet},
        {"Memory", MemoryRuleSet},
        {"Morse Code", MorseCodeRuleSet},
        {"Venn Wire", VennWireRuleSet},
        {"Wire Sequence", WireSequenceRuleSet},
        {"Maze", MazeRuleSet},
        {"Password", PasswordRuleSet},
        {"Needy Knob", NeedyKnobRuleSet},
    };
    bombRulesLog.Debug("BombRules: {0}", ManualMetaData.ToString());
    // The pairs hold references: no set is copied, and ToString is that of the actual set.
    for (const auto& [name, ruleSet] : chapters) bombRulesLog.Debug("{0} Rules:\n{1}", name, ruleSet.ToString());
}

}  // namespace game
