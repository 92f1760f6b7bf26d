/*
 * Starts the built game as a program of its own, lets its test fixtures play, and judges the run
 * by exit code, XML report and save files. Each run writes to one folder below the test's own, so
 * a test decides by clearing, filling or keeping it what the game finds at its start. The expected
 * numbers of cases are worked out from the missions and languages, so that a fixture which
 * silently leaves some out is noticed.
 */
#include <fstream>
#include <pugixml.hpp>

#include "devtools/defuser/DefuseBot.h"
#include "engine/data/Resources.h"
#include "engine/localization/Localizer.h"
#include "platform/AbstractPlatformUtil.h"
#include "support/Devices.h"
#include "support/GameTest.h"
#include "support/RunProgram.h"
#include "support/Totals.h"

namespace played_game_test {

using namespace game;
using testing::HasSubstr;
namespace fs = std::filesystem;

/// The built game plays itself from the title on.
class PlayedGame : public GameTest {
protected:
    /// Answers how many cases have passed; any other fails the test.
    int Play(const std::string& arguments) {
        const ProgramResult result = Run(arguments);
        EXPECT_EQ(result.ExitCode, 0) << arguments << "\n" << Failures();
        // Counts the cases that have neither a failure nor an error inside: of five with one
        // failure, four.
        return static_cast<int>(report.select_nodes("//testcase[not(failure or error)]").size());
    }
    // Leaves the exit code to the caller, for runs that are meant to fail. Loading replaces the
    // report of the run before, so Failures speaks of the latest one.
    ProgramResult Run(const std::string& arguments) {
        const auto result =
            RunProgram(fmt::format("vantorel --headless --data-dir '{}' {}", Saves.string(), arguments));
        EXPECT_TRUE(report.load_file((Saves / "test_report.xml").c_str())) << result.Output;
        return result;
    }
    std::string Failures() const {
        std::string failures;
        for (const auto& message : report.select_nodes("//@message"))
            failures += message.attribute().value() + std::string("\n");
        return failures;
    }
    // A missing file reads as empty text, so that an expectation about its content fails instead
    // of throwing.
    std::string Saved(const char* file) const { return engine::ReadFile(Saves / file).value_or(""); }
    void PrepareSave() const {
        // The prepared save is found from the resource folder, two levels up. Call this before the
        // game is started, as it is to find the files there.
        fs::copy(engine::Resources::Find("Manual").value() / "../../tests/devtools/save", Saves);
    }

    const fs::path Saves = Folder / "played";

private:
    pugi::xml_document report;
};

class PlayedGameOn : public PlayedGame, public testing::WithParamInterface<std::string> {
protected:
    void SetUp() override {
        // This instance only answers questions in the test, such as which schemes there are. The
        // started game learns its device from the option.
        AbstractPlatformUtil::SetInstance(Platforms::Create(GetParam()));
        AbstractPlatformUtil::Instance().Initialize();
    }
    static std::string Device() { return "--device " + GetParam(); }
};
ON_EVERY_DEVICE(PlayedGameOn);

TEST_P(PlayedGameOn, ANewcomerComesToTheFirstResultsThroughEachScheme) {
    using enum ControlType;
    for (const ControlType scheme : {Gamepad, Mouse, Touch, Gaze, ThreeDOF, Motion}) {
        if (!AbstractPlatformUtil::Instance().IsControlTypeSupported(scheme)) continue;
        // Progress from the scheme before would make the player no newcomer any more.
        fs::remove_all(Saves);
        const std::string controls = Device() + " -scheme " + engine::NameOf(scheme);
        EXPECT_EQ(Play(controls + " --verify-manual -runTests FirstBombTestFixture"), 1);
        EXPECT_THAT(Saved("progression.xml"),
                    testing::ContainsRegex("firsttime</string>\\s*</key>\\s*<value>\\s*<boolean>true"));
        EXPECT_THAT(Saved("progression.xml"), HasSubstr("<HasCompletedControlsTutorial>true"));
    }
}

TEST_P(PlayedGameOn, EveryMissionIsBeatenAndTheRunEndsByItself) {
    // With sanitizers the long fixtures run on the desktop only, and the other devices keep the
    // six short cases.
    const bool isWhole = !IS_SANITIZED || GetParam() == "desktop";
    const std::string longOnes = "SolveMissionsTestFixture,SoakTestFixture,MorseAndPasswordTestFixture,";
    // Fresh bombs look for faults of missions and modules, which the quick devices find as well as the slow ones.
    const bool isQuick = !AbstractPlatformUtil::Instance().IsVRMode();
    const std::string seed = isQuick ? "" : " --seed 1";
    const int passed = Play(Device() + seed + " -runTests FirstBombTestFixture," + (isWhole ? longOnes : "") +
                            "ProfilerTestFixture,UnlockStateTestFixture,AlarmClockTestFixture,NeedyWarningTestFixture");
    const int missions = CountMissions();
    // The terms after the 6 follow the order of the long fixtures. With 10 missions a quick device
    // comes to 6 + 11 + 48 + 10 = 75 cases, and one with a fixed seed to 63, as its soak has 3
    // random rounds in place of 15.
    EXPECT_EQ(passed, isWhole ? 6 + (missions + 1) + (3 + 3 * missions + (isQuick ? 15 : 3)) + 10 : 6);
}

TEST_F(PlayedGame, TheLanguageFixturesPassInEveryLanguageThereIs) {
    EXPECT_EQ(Play("--verify-manual -runTests VerificationTestFixture"), 2);
    if (IS_SANITIZED) return;
    // Each mission is played in each language, with one case besides: 10 missions in 2 languages
    // would make 21.
    EXPECT_EQ(Play("--verify-manual -runTests SolveMissionsAllLangsTestFixture"),
              CountMissions() * std::ssize(engine::Localizer::Languages()) + 1);
}

TEST_F(PlayedGame, ASaveWrittenByHandIsShownInTheBinderAndLeftAsItWas) {
    PrepareSave();
    const std::string before = Saved("progression.xml") + Saved("best_times.xml");
    EXPECT_EQ(Play("-runTests SaveFileTestFixture"), 4);
    EXPECT_EQ(Saved("progression.xml") + Saved("best_times.xml"), before);
}

TEST_F(PlayedGame, TheSaveFileFixtureNoticesAnotherSave) {
    PrepareSave();
    std::string times = Saved("best_times.xml");
    const std::string mission = "somethingoldsomethingnew";
    // Renames the mission in each record. The new name does not contain the old one, so the search
    // runs out.
    for (std::size_t at; (at = times.find(mission)) != times.npos;) times.replace(at, mission.size(), "onestepup");
    // The stream is a temporary, so the file is written and closed before the game starts.
    std::ofstream(Saves / "best_times.xml") << times;
    EXPECT_EQ(Run("-runTests SaveFileTestFixture").ExitCode, 1);
    // One renamed record is noticed from both sides: the expected mission lacks its time, and
    // another has one that it should not have.
    EXPECT_THAT(Failures(), HasSubstr("somethingoldsomethingnew has no best record"));
    EXPECT_THAT(Failures(), HasSubstr("onestepup has a best record"));
}

}  // namespace played_game_test
