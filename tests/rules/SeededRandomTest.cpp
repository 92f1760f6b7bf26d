#include "rules/SeededRandom.h"

#include <gmock/gmock.h>

#include <climits>

#include "rules/Lists.h"

namespace game {
namespace {

using testing::ElementsAre;

std::vector<int> FirstFive(int seed) {
    SeededRandom random(seed);
    std::vector<int> values(5);
    for (int& value : values) value = random.Next(100);
    return values;
}

TEST(SeededRandom, GivesTheSequencesThatManualsArePrintedFrom) {
    EXPECT_THAT(FirstFive(1), ElementsAre(36, 20, 95, 25, 90));
    EXPECT_THAT(FirstFive(0), ElementsAre(92, 25, 99, 15, 12));
    EXPECT_EQ(FirstFive(-5), FirstFive(5));
    EXPECT_EQ(FirstFive(-INT_MAX), FirstFive(INT_MAX));
    EXPECT_THAT(FirstFive(INT_MAX), ElementsAre(92, 25, 99, 15, 12));
    EXPECT_THAT(FirstFive(INT_MIN), ElementsAre(36, 20, 95, 25, 90));
}

TEST(SeededRandom, OnlyTheFormWithTwoBoundsSkipsADrawThatDecidesNothing) {
    SeededRandom random(1);
    EXPECT_EQ(random.Next(3, 4), 3);
    EXPECT_EQ(random.Next(7, 7), 7);
    EXPECT_THROW(random.Next(5, 4), std::out_of_range);
    EXPECT_THROW(random.Next(-1), std::out_of_range);
    EXPECT_EQ(random.Next(100), 36);

    EXPECT_EQ(random.Next(1), 0);
    EXPECT_EQ(random.Next(100), 95);
    EXPECT_NEAR(random.Next(INT_MIN, INT_MAX) / 4294967295.0 + 0.5, 0.255, 0.005);
}

TEST(SortWithComparison, MovesEqualElementsAsThePrintedOrderNeeds) {
    const std::pair<std::vector<int>, std::string> cases[] = {
        {{}, ""},           {{1, 1, 1}, "CBA"}, {{1, 1, 1, 1}, "CDAB"},
        {{1, 1, 2}, "CBA"}, {{2, 1, 1}, "ACB"}, {{1, 2, 1, 2}, "DBAC"}};
    for (const auto& [counts, expected] : cases) {
        std::string list = std::string("ABCD").substr(0, counts.size());
        SortWithComparison(list, [&](char a, char b) { return counts[b - 'A'] - counts[a - 'A']; });
        EXPECT_EQ(list, expected);
    }
}

}  // namespace
}  // namespace game
