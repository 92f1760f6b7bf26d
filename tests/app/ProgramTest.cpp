#include "app/Program.h"

#include <csignal>
#include <fstream>

#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/data/Xml.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "platform/files/FileUtilityHelper.h"
#include "progress/PlayerSettings.h"
#include "progress/ProgressionManager.h"
#include "support/GameTest.h"
#include "support/RunProgram.h"
#include "support/Tournaments.h"

namespace {

using testing::HasSubstr;

TEST(Program, RefusesAWrongCommandLineWithAClearLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"--hedless", "There is no option \"--hedless\"."},
        {"--seed", "--seed needs a value"},
        {"--modules 12", "--modules takes a number from 1 to 11, not \"12\"."},
        {"--seed 2147483648", "--seed takes a number from -2147483648 to 2147483647"},
        {"--headless --data-dir ''", "--data-dir takes a name"},
        {"--headless --scene showcase", "No round is played"},
        {"--size 640", "--size takes two numbers"},
        {"--device toaster", "--device takes one of desktop, headset, phone"},
        {"--device headset --headless", "A real headset needs the window"},
        {"--picture a.png", "--picture needs --template, or else --scene or --mission."},
        {"--picture a.png --template bomb/Case --mission firsttime", "--picture needs --template, or else"},
        {"--run A.B", "--run and --wait need --scene dev/NAME."},
        {"--scene dev/tournament --run A.B", "There are: TournamentTester.FakeTurnDefuse, TournamentTester.FakeTurnE"},
        {"--scene nowhere", "There is no scene \"nowhere\"."},
        {"--mission firsttime --time 30", "A mission has its own"},
        {"--mission firsttime --scene dev/lights", "No round can be chosen for the scene \"dev/lights\""},
        {"--device phone --mission mod_A_b", "--device phone has no mods"},
        {"--device go --describe-bomb --mission mod_A_b", "--device go has no mods"},
    };
    for (const auto& [arguments, words] : cases) {
        const ProgramResult result = RunProgram(std::string("vantorel ") + arguments);
        EXPECT_EQ(result.ExitCode, 2) << arguments;
        EXPECT_THAT(result.Output, HasSubstr(words));
    }
}

TEST(Program, FindsNoMistakeInTheContent) {
    const ProgramResult result = RunProgram("vantorel --check-content");
    EXPECT_EQ(result.ExitCode, 0) << result.Output;
}

using ContentOfProgram = GameTest;

TEST_F(ContentOfProgram, TheExitCodeTellsAMissingTranslationFromAMistakeThatStopsTheGame) {
    AddResource("languages/en/Untranslated.json", R"({ "Untranslated/term": "Ring" })");
    EXPECT_EQ(game::Program::Run({"--check-content"}), 3);
    AddResource("templates/Damaged.json", "{{");
    EXPECT_EQ(game::Program::Run({"--check-content"}), 1);
}

class HeadlessRun : public GameTest {
protected:
    int Run() const { return game::Program::Run({"--headless", "--data-dir", Folder / "data", "--time", "5"}); }
    std::string Saved(const char* file) const { return engine::ReadFile(Folder / "data" / file).value_or(""); }
};

TEST_F(HeadlessRun, EndsAtTheResultsAndTellsThem) {
    for (const char* scene : {"gameplayScene", "gameplayLoadingScene"}) {
        const ProgramResult result = RunProgram(
            fmt::format("vantorel --headless --data-dir {}/data --scene {} --time 5 --seed 3", Folder.string(), scene));
        EXPECT_EQ(result.ExitCode, 0) << scene;
        EXPECT_EQ(result.Output, "Mission custom, seed 3: ExplodedDueToTime after 5.0 s, with 0 of 3 strikes\n");
    }
    EXPECT_THAT(Saved("records.xml"), HasSubstr("ExplodedDueToTime"));
}

TEST_F(HeadlessRun, GoesOnWhenNobodyReadsWhatItPrints) {
    RunProgram(
        fmt::format("vantorel --headless --development --data-dir {}/data --time 5 2>&1 | head -n 1", Folder.string()));
    EXPECT_THAT(Saved("records.xml"), HasSubstr("ExplodedDueToTime"));
}

TEST_F(HeadlessRun, GoesOnWhenNoFileMayGrow) {
    constexpr const char* SCRIPT = R"sh(cd '{0}'
        play() {{ '{1}/vantorel' --headless --data-dir data --time 5 2>&1; }}
        play && cp data/records.xml before && (ulimit -f 0; play) | cat >said)sh";
    std::system(fmt::format(SCRIPT, Folder.string(), engine::Resources::ProgramFolder().string()).c_str());
    EXPECT_THAT(engine::ReadFile(Folder / "said").value_or(""),
                testing::AllOf(HasSubstr("Could not save"), HasSubstr("ExplodedDueToTime")));
    EXPECT_EQ(Saved("records.xml"), engine::ReadFile(Folder / "before"));
}

TEST_F(HeadlessRun, IsNoTeamsTurnInATournament) {
    std::ofstream(Folder / "data/tournamentSettings.xml") << TournamentFile({"firsttime"}, {"Ada", "Bo"});
    EXPECT_EQ(Run(), 0);
    EXPECT_TRUE(game::TournamentManager::Instance().Initialized());
    EXPECT_FALSE(game::TournamentManager::Instance().IsRunningTournament());
}

TEST_F(HeadlessRun, ABombIsDescribedInTheLanguageThatItsRoundWouldHave) {
    const auto describe = [this](const char* language) {
        engine::WriteFile(Folder / "data/playerSettings.xml",
                          engine::ToXmlText(game::PlayerSettings{.LanguageCode = language}));
        return RunProgram(
            fmt::format("vantorel --describe-bomb --seed 1 --modules 11 --data-dir {}/data", Folder.string()));
    };
    EXPECT_NE(describe("en").Output, describe("de").Output);
}

TEST_F(HeadlessRun, ADevelopmentRunTellsItsVersion) {
    const ProgramResult result =
        RunProgram(fmt::format("vantorel --headless --development --data-dir {}/data --time 5", Folder.string()));
    EXPECT_THAT(result.Output, testing::ContainsRegex("Bundle Version: [0-9]"));
}

TEST_F(HeadlessRun, ASecondGameOnAFolderSaysSoAndLeavesItAlone) {
    game::FileUtilityHelper::LockDataFolder();
    const std::filesystem::path folder = engine::Application::PersistentDataPath;
    std::ofstream(folder / "stats.xml") << "damaged";
    const ProgramResult result = RunProgram(fmt::format("vantorel --headless --data-dir {} --time 5", folder.string()));
    EXPECT_EQ(result.ExitCode, 0);
    EXPECT_THAT(result.Output, testing::AllOf(HasSubstr("plays without saving"), HasSubstr("ExplodedDueToTime")));
    EXPECT_EQ(engine::ReadFile(folder / "stats.xml"), "damaged");
    EXPECT_FALSE(std::filesystem::exists(folder / "records.xml"));
}

TEST_F(HeadlessRun, AWindowThatCannotBeDrawnOrIsLostEndsWithALine) {
    constexpr const char* SCRIPT = R"sh(cd '{0}' && mkfifo number
        env -u DISPLAY -u WAYLAND_DISPLAY '{1}/vantorel' --data-dir data 2>blind
        Xvfb -noreset -displayfd 3 -screen 0 320x240x24 3>number 2>/dev/null & server=$!
        export DISPLAY=:$(head -n 1 number) SDL_AUDIODRIVER=dummy LIBGL_ALWAYS_INDIRECT=1
        MESA_GL_VERSION_OVERRIDE=2.1 '{1}/vantorel' --data-dir data 2>old
        play_until() {{
            rm -rf data; '{1}/vantorel' --data-dir data --time 99 2>>said & game=$!
            while kill -0 $game && [ ! -e data/playerSettings.xml ]; do sleep 0.05; done
            "$@"; wait $game
        }}
        play_until python3 -c 'if True:
            import ctypes
            x = ctypes.CDLL("libX11.so.6")
            x.XOpenDisplay.restype = ctypes.c_void_p
            display = ctypes.c_void_p(x.XOpenDisplay(None))
            x.XDestroySubwindows(display, x.XDefaultRootWindow(display))
            x.XSync(display, 0)'
        play_until kill $server)sh";
    const int status =
        std::system(fmt::format(SCRIPT, Folder.string(), engine::Resources::ProgramFolder().string()).c_str());
    EXPECT_EQ(WEXITSTATUS(status), 1);
    EXPECT_THAT(engine::ReadFile(Folder / "blind").value_or(""), HasSubstr("--headless and --picture need no window"));
    EXPECT_THAT(engine::ReadFile(Folder / "old").value_or(""), HasSubstr("OpenGL 3.3"));
    EXPECT_THAT(engine::ReadFile(Folder / "said").value_or(""),
                testing::ContainsRegex("The display has refused .*\n.*The display has gone away\\."));
}

TEST_F(HeadlessRun, TheProcessorDrawsWhereTheDisplayHasNoOpenGl) {
    constexpr const char* SCRIPT = R"sh(cd '{0}' && mkfifo number
        Xvfb -noreset -displayfd 3 -extension GLX -screen 0 320x240x24 3>number 2>/dev/null & server=$!
        export DISPLAY=:$(head -n 1 number) SDL_AUDIODRIVER=dummy ASAN_OPTIONS=detect_leaks=0  # the driver leaks
        '{1}/vantorel' --data-dir data --time 99 2>said & game=$!
        while kill -0 $game && [ ! -e data/playerSettings.xml ]; do sleep 0.05; done
        kill $game; wait $game; code=$?; kill $server; exit $code)sh";
    const int status =
        std::system(fmt::format(SCRIPT, Folder.string(), engine::Resources::ProgramFolder().string()).c_str());
    EXPECT_EQ(WEXITSTATUS(status), 128 + SIGTERM);
    EXPECT_THAT(engine::ReadFile(Folder / "said").value_or(""), HasSubstr("The processor draws"));
}

TEST_F(HeadlessRun, ARoundThatLeadsBackToSetupEndsIt) {
    game::GameplayState::OnLightsOnEvent.Add([] { game::SceneManager::Instance->ReturnToSetupState(); });
    EXPECT_EQ(Run(), 1);
}

TEST_F(HeadlessRun, SavesAndEndsWhenItIsToldToStop) {
    game::GameplayState::OnLightsOnEvent.Add([] {
        game::ProgressionManager::Instance().RecordBeatMission("unsaved");
        std::raise(SIGTERM);
    });
    EXPECT_EQ(Run(), 128 + SIGTERM);
    EXPECT_THAT(Saved("progression.xml"), HasSubstr("unsaved"));
    EXPECT_THAT(Saved("records.xml"), testing::Not(HasSubstr("Exploded")));
}

TEST_F(HeadlessRun, FailsAtAMistakeInsteadOfWaitingForEver) {
    game::GameplayState::OnLightsOnEvent.Add([] { throw std::runtime_error("The countdown never begins"); });
    EXPECT_EQ(Run(), 1);
    EXPECT_THAT(TakeErrors(), testing::SizeIs(1));
}

}  // namespace
