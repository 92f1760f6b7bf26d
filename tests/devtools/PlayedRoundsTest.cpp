#include <fmt/format.h>

#include "support/GameTest.h"
#include "support/RunProgram.h"

namespace {

using testing::HasSubstr;

/// The built game plays itself, on each device.
class PlayedRounds : public GameTest, public testing::WithParamInterface<const char*> {
protected:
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
    EXPECT_THAT(Play("RoundOutcomesTestFixture"), HasSubstr("98 passed, 0 failed"));
}

TEST_P(PlayedRounds, RandomBombsAreDefusedWithoutAStrike) {
    const std::string verdicts = Play("RandomBombsTestFixture -bombs 24");
    std::istringstream words(verdicts);
    std::string seeds;
    for (std::string word; words >> word;)
        if (word == "--seed" && words >> word) seeds += " " + word;
    fmt::print("NOTE Seeds of the random bombs on the {}:{}\n", GetParam(), seeds);
    EXPECT_THAT(verdicts, HasSubstr("24 passed, 0 failed"));
}

TEST_P(PlayedRounds, ASeedIsRepeatedThroughEachScheme) {
    const char* pointer = GetParam() == std::string("phone") ? "Touch" : "Mouse";
    EXPECT_EQ(
        Play("RandomBombsTestFixture --seed 7"),
        fmt::format("Random bomb: --seed 7 (Gamepad)\nRandom bomb: --seed 7 ({})\n2 passed, 0 failed\n", pointer));
}

INSTANTIATE_TEST_SUITE_P(, PlayedRounds, testing::Values("desktop", "phone"),
                         [](const auto& device) { return std::string(device.param); });

}  // namespace
