#include "rules/BombRules.h"

#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger bombRulesLog("Rules.BombRules");

}  // namespace

void BombRules::CacheStringValues() {
    AbstractRuleSet* const ruleSets[] = {&WireRuleSet,      &WhosOnFirstRuleSet, &KeypadRuleSet,       &MemoryRuleSet,
                                         &NeedyKnobRuleSet, &ButtonRuleSet,      &WireSequenceRuleSet, &PasswordRuleSet,
                                         &MorseCodeRuleSet, &VennWireRuleSet,    &MazeRuleSet,         &SimonRuleSet};
    for (AbstractRuleSet* ruleSet : ruleSets) ruleSet->CacheStringValues();
}

void BombRules::PrintRules() const {
    if (!bombRulesLog.IsEnabled(engine::LogLevel::Debug)) return;
    const std::pair<const char*, const AbstractRuleSet&> chapters[] = {{"WireSet", WireRuleSet},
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
                                                                       {"Needy Knob", NeedyKnobRuleSet}};
    bombRulesLog.Debug("BombRules: {0}", ManualMetaData.ToString());
    for (const auto& [name, ruleSet] : chapters) bombRulesLog.Debug("{0} Rules:\n{1}", name, ruleSet.ToString());
}

}  // namespace game
