#include <fmt/format.h>

#include "support/GameTest.h"
#include "support/RunProgram.h"
#include "support/Totals.h"

namespace {

using testing::HasSubstr;

/// The built game plays itself, on each device.
class PlayedRounds : public GameTest, public testing::WithParamInterface<const char*> {
protected:
    static bool IsPhone() { return GetParam() == std::string("phone"); }

    std::string Play(const std::string& arguments) const {
        const std::string command = fmt::format("vantorel --headless --device {} --data-dir '{}' -runTests {}",
                                                GetParam(), (Folder / "played").string(), arguments);
        const ProgramResult result = RunProgram(command);
        const std::string verdicts = LinesWith(result.Output, {"FAILED", " passed, ", "--seed", "vantorel: "});
        EXPECT_EQ(result.ExitCode, 0) << command << "\n" << verdicts;
        return verdicts;
    }

private:
    static std::string LinesWith(const std::string& text, std::initializer_list<const char*> marks) {
        std::string found;
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);)
            if (std::ranges::any_of(marks, [&line](const char* mark) { return line.find(mark) != line.npos; }))
                found += line + "\n";
        return found;
    }
};

TEST_P(PlayedRounds, EveryModuleComesToEveryEndThroughEveryScheme) {
    const std::string verdicts = Play("RoundOutcomesTestFixture");
    EXPECT_THAT(verdicts, HasSubstr(fmt::format("{} passed, 0 failed", game::ROUND_OUTCOMES * (IsPhone() ? 1 : 2))));
}

TEST_P(PlayedRounds, ATournamentGoesThroughItsTieBreakerToAWinner) {
    EXPECT_THAT(Play("TournamentTestFixture"), HasSubstr("1 passed, 0 failed"));
}

TEST_P(PlayedRounds, RandomBombsAreDefusedWithoutAStrike) {
    const std::string verdicts = Play("RandomBombsTestFixture -bombs 24");
    std::istringstream words(verdicts);
    std::string seeds;
    for (std::string word; words >> word;)
        if (word == "--seed" && words >> word) seeds += " " + word;
    fmt::print("NOTE Seeds of the random bombs on the {} (./test --seed N repeats one):{}\n", GetParam(), seeds);
    EXPECT_THAT(verdicts, HasSubstr("24 passed, 0 failed"));
}

TEST_P(PlayedRounds, TwoCapacitorsThatRunDownDuringAHeldButtonAreBothTended) {
    EXPECT_THAT(Play("RandomBombsTestFixture --seed 1937149920"), HasSubstr(" passed, 0 failed"));
}

TEST_P(PlayedRounds, ASeedIsRepeatedThroughEachScheme) {
    EXPECT_EQ(Play("RandomBombsTestFixture --seed 7"),
              IsPhone() ? "Random bomb: --seed 7 (Touch)\n1 passed, 0 failed\n"
                        : "Random bomb: --seed 7 (Gamepad)\nRandom bomb: --seed 7 (Mouse)\n2 passed, 0 failed\n");
}

INSTANTIATE_TEST_SUITE_P(, PlayedRounds, testing::Values("desktop", "phone"),
                         [](const auto& device) { return std::string(device.param); });

class PlayedInAHeadset : public PlayedRounds {};

// A remote's headset also has a gamepad, and the first one gaze. Hands are a run's only scheme.
TEST_P(PlayedInAHeadset, EveryModuleComesToEveryEndThroughEveryScheme) {
    const std::string device = GetParam();
    const int schemes = device == "gearvr" ? 3 : device == "go" || device == "daydream" ? 2 : 1;
    EXPECT_THAT(Play("RoundOutcomesTestFixture"),
                HasSubstr(fmt::format("{} passed, 0 failed", game::ROUND_OUTCOMES * schemes)));
}

INSTANTIATE_TEST_SUITE_P(, PlayedInAHeadset,
                         testing::Values("gearvr", "go", "daydream", "quest", "quest2", "oculus", "steamvr"),
                         [](const auto& device) { return std::string(device.param); });

}  // namespace
