#include <gmock/gmock.h>

#include <climits>
#include <set>

#include "engine/data/Resources.h"
#include "engine/localization/Localizer.h"
#include "manual/RuleSummary.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"
#include "rules/sets/RhythmHeavenRuleSet.h"

namespace game {
namespace {

using namespace testing;

TEST(RuleGeneration, EqualsThePublishedRules) {
    const auto fixtures = engine::Resources::Find("Manual").value() / "../../tests/rules/fixtures";
    EXPECT_EQ(RuleSummary(1), engine::ReadFile(fixtures / "rules-1.json").value());
    EXPECT_EQ(RuleSummary(2), engine::ReadFile(fixtures / "rules-2.json").value());
    EXPECT_EQ(RuleSummary(INT_MAX), RuleSummary(-INT_MAX));
}

/// The cells that a walk reaches without turning back. Throws at a loop and at a gap in the border.
int CountCellsBeyond(const Maze& maze, MazePoint at, MazePoint from, int depth = 0) {
    if (depth > maze.Size * maze.Size) throw std::logic_error("The maze has a loop");
    int count = 1;
    const MazeCell& cell = maze.GetCell(at.X, at.Y);
    for (const MazePoint to : {MazePoint{at.X - 1, at.Y}, {at.X + 1, at.Y}, {at.X, at.Y - 1}, {at.X, at.Y + 1}}) {
        if (to == from || MazeCell::WallBetween(cell, {.X = to.X, .Y = to.Y}, true)) continue;
        count += CountCellsBeyond(maze, to, at, depth + 1);
    }
    return count;
}

void ExpectPlayable(const BombRules& rules) {
    std::set<std::pair<int, int>> marks;
    for (const Maze& maze : rules.MazeRuleSet.GetMazes()) {
        EXPECT_EQ(CountCellsBeyond(maze, {0, 0}, {0, 0}), 36);
        for (const auto& [x, y] : maze.Identifiers()) marks.emplace(x, y);
    }
    EXPECT_THAT(marks, SizeIs(18));

    for (const auto& column : rules.KeypadRuleSet.PrecedenceLists)
        EXPECT_THAT(std::set(column.begin(), column.end()), SizeIs(7));
    const auto& patterns = rules.NeedyKnobRuleSet.LEDConfigurations;
    EXPECT_THAT(std::set(patterns.begin(), patterns.end()), SizeIs(8));
    EXPECT_THAT(rules.MorseCodeRuleSet.ValidFrequencies, SizeIs(16));
    EXPECT_THAT(rules.WireSequenceRuleSet.RedTerms, Each(Truly(engine::Localizer::HasTerm)));
    for (const auto& [stage, list] : rules.MemoryRuleSet.RulesDictionary) {
        for (const Rule& rule : list) EXPECT_TRUE(engine::Localizer::HasTerm(rule.Terms.at(0)));
    }
}

TEST(RuleGeneration, GivesPlayableRulesForAnySeed) {
    std::vector<int> seeds = {INT_MAX, -INT_MAX, INT_MIN};
    for (int i = -1000; i < 1000; ++i) seeds.push_back(i * 2'147'483);
    for (const int seed : seeds) {
        ExpectPlayable(*RuleManager::GenerateBombRules({.Seed = seed}));
        ASSERT_FALSE(HasFailure()) << "seed " << seed;
    }
}

TEST(RuleGeneration, RhythmDealsItsFourNumbersInThreeDraws) {
    const RhythmHeavenRuleSet rules = RhythmHeavenRuleSetGenerator().GenerateRuleSet(1);
    EXPECT_EQ(rules.Draws, 3);
    EXPECT_THAT((std::array{rules.WireDontCutNumber, rules.FuseDontCutNumber, rules.SwitchDontCutNumber,
                            rules.KnobDontCutNumber}),
                ElementsAre(7, 6, 9, 8));
    EXPECT_THAT(rules.ToString(),
                StartsWith("<ul><li>If <strong>3 wires</strong> appear... Don't touch the <strong>7th</strong>"));

    EXPECT_TRUE(rules.ShouldInteract(7, 2, 2, 2, 1));
    EXPECT_FALSE(rules.ShouldInteract(6, 2, 3, 0, 1));
    EXPECT_TRUE(rules.ShouldInteract(6, 3, 3, 0, 0)) << "the wires decide alone";
}

}  // namespace
}  // namespace game
