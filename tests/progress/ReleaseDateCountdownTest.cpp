/*
 * Checks how the countdown words a span of time, and that a sign shows a positive count before its
 * year and a negative one after it.
 */
#include "progress/ReleaseDateCountdown.h"

#include "engine/text/Text.h"
#include "support/GameTest.h"

namespace {

using Countdown = GameTest;

TEST_F(Countdown, TellsTheTimeUpToItsDateAndSinceThen) {
    EXPECT_EQ(game::ReleaseDateCountdown::Format(((2 * 24 + 3) * 60 + 4) * 60 + 5), "2 days 3 hrs 4 min 5 sec");
    const auto shownFor = [](int year) {
        const engine::GameObject& sign = Make(fmt::format(
            R"({{ "text": {{}}, "components": [{{ "type": "ReleaseDateCountdown", "Year": {} }}] }})", year));
        RunFrames();
        return sign.GetComponent<engine::Text>()->Content;
    };
    // Six digits hold as long as 2999 is at least 100,000 days off, some 274 years.
    EXPECT_THAT(shownFor(2999), testing::ContainsRegex("^[0-9]{6} days"));
    EXPECT_THAT(shownFor(2000), testing::StartsWith("-"));
}

}  // namespace
