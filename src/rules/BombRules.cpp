#include "rules/BombRules.h"

#include "engine/log/Logger.h"

namespace game {
namespace {

const engine::Logger bombRulesLog("Rules.BombRules");

struct Chapter {
    const char* Name;
    AbstractRuleSet& (*Generate)(BombRules& rules);
    const AbstractRuleSet& (*In)(const BombRules& rules);
};

template <auto MEMBER, class Generator>
constexpr Chapter ChapterOf(const char* name) {
    return {name,
            [](BombRules& rules) -> AbstractRuleSet& {
                return rules.*MEMBER = Generator().GenerateRuleSet(rules.ManualMetaData.Seed);
            },
            [](const BombRules& rules) -> const AbstractRuleSet& { return rules.*MEMBER; }};
}

/// Every rule set. Each draws from a stream of its own, so the order shows only in the log.
constexpr Chapter CHAPTERS[] = {
    ChapterOf<&BombRules::WireRuleSet, WireRuleSetGenerator>("WireSet"),
    ChapterOf<&BombRules::ButtonRuleSet, ButtonRuleSetGenerator>("Button"),
    ChapterOf<&BombRules::KeypadRuleSet, KeypadRuleSetGenerator>("Keypad"),
    ChapterOf<&BombRules::SimonRuleSet, SimonRuleSetGenerator>("Simon"),
    ChapterOf<&BombRules::WhosOnFirstRuleSet, WhosOnFirstRuleSetGenerator>("Who's On First"),
    ChapterOf<&BombRules::MemoryRuleSet, MemoryRuleSetGenerator>("Memory"),
    ChapterOf<&BombRules::MorseCodeRuleSet, MorseCodeRuleSetGenerator>("Morse Code"),
    ChapterOf<&BombRules::VennWireRuleSet, VennWireRuleSetGenerator>("Venn Wire"),
    ChapterOf<&BombRules::WireSequenceRuleSet, WireSequenceRuleSetGenerator>("Wire Sequence"),
    ChapterOf<&BombRules::MazeRuleSet, MazeRuleSetGenerator>("Maze"),
    ChapterOf<&BombRules::PasswordRuleSet, PasswordRuleSetGenerator>("Password"),
    ChapterOf<&BombRules::NeedyKnobRuleSet, NeedyKnobRuleSetGenerator>("Needy Knob"),
};

}  // namespace

BombRules::BombRules(game::ManualMetaData edition) : ManualMetaData(std::move(edition)) {
    for (const Chapter& chapter : CHAPTERS) chapter.Generate(*this).CacheStringValues();
}

void BombRules::PrintRules() const {
    if (!bombRulesLog.IsEnabled(engine::LogLevel::Debug)) return;
    bombRulesLog.Debug("BombRules: {0}", ManualMetaData.ToString());
    for (const Chapter& chapter : CHAPTERS)
        bombRulesLog.Debug("{0} Rules:\n{1}", chapter.Name, chapter.In(*this).ToString());
}

}  // namespace game
