/*
 * Starts the program in a process of its own for each row of a table, opens a development scene
 * there and calls the commands of its tools. A row passes if the run ends with 0 and its output
 * contains the given piece. A last test holds the table against the scene files, so that a new
 * scene cannot go without a row.
 */
#include "engine/data/Resources.h"
#include "support/GameTest.h"
#include "support/RunProgram.h"

namespace {

struct DevSceneRun {
    std::string Scene;    ///< below dev/
    std::string Options;  ///< its commands, and whatever else it needs
    std::string Prints;   ///< a piece of what the run must print
    // A row that leaves this out gets an empty string, and the test then makes no first run.
    std::string Before;   ///< scene and options of a run that has to come first
};

// GoogleTest finds this through the namespace of the type, so it has to stay beside the struct. A
// failing row is then named by the options that start it by hand.
void PrintTo(const DevSceneRun& run, std::ostream* stream) {
    *stream << "--scene dev/" << run.Scene << ' ' << run.Options;
}

// clang-format off
const DevSceneRun DEV_SCENE_RUNS[] = {
    {"posters", "-pictureScale 0.1 -languages en --run ControlsPosterScreenshotCapture.SetTall "
                "--run ControlsPosterScreenshotCapture.SetPS4 --run ControlsPosterMockup.MockUp=PCMouse",
     "Switch to material: Desktop/poster/Mouse"},
    {"objects", "-pictureScale 0.1 -languages en --run BulkMultiLanguageScreenCapture.CaptureCodexaWebImagesInAllLanguages",
     "lang/en/freeplay.png (80x80)"},
    {"dossierControls", "--run DossierControlsMockup.MockUp=AndroidGaze", "Dossier Controls: AndroidGaze"},
    {"stills", "-pictureScale 0.05 --run CaptureScreenshot.TakeHiResShot --run ScreenshotSaver.RequestScreenshot=frame.png",
     "HighResScreenshot_256x144_"},
    {"quickshot", "", ""},
    {"tournament", "--run TournamentTester.FakeTurnDefuse --run TournamentTester.SetTournament "
                   "--run TournamentTester.StartTournament --run TournamentTester.FakeTurnExplode "
                   "--run TournamentTester.FakeTurnDefuse", "State: [Complete]"},
    {"input", "--run InputBufferTester.ToggleReset", ""},
    {"headset", "--device daydream --run TestRecenterPose.Tap", "Orientation changed: Right"},
    {"headset", "--run TestRecenterPose.Tap", "Tap!"},
    {"binder", "--run TestToyCube.OnHighlighted --run TestToyCube.OnUnhighlighted", ""},
    {"quickStart", "", "Selected Wires"},
    {"quickStart", "--mission ninetyseconds --seed 7", "seed 7\n[INFO] BombGenerator: Generator settings: Time: 90"},
    {"manual", "", ""},
    {"rightToLeft", "", "21) Fixed string is correct!"},
    {"plurals", "--run LocalizationPluralsTester.SetLanguage=en --run LocalizationPluralsTester.SetupPlurals", ""},
    {"textSizes", "--run TextSizeTestPage.SetupSelectable", ""},
    {"credits", "", ""},
    {"keypad", "", "Selected TestKeypad"},
    {"lights", "--run LightmapPreview.SwitchLightmapsForward --run LightmapPreview.SwitchLightmapsBackward "
               "--run LightmapPreview.SwapShaders --run LightmapPreview.ToggleEmeergency --run AmbientLightTest.Toggle",
     "Light configuration: LightsOff"},
    {"sky", "--run SkySphereTester.ShowLite --run SkySphereTester.ShowFull", ""},
    {"sound", "", "Audio settings changed: False"},
    {"memory", "--run MemoryProfiling.LogReport --run DetectLeaks.ListLoadedTextures --run DetectLeaks.ListLoadedAudio "
               "--run DetectLeaks.ListLoadedSceneObjects --run DetectLeaks.UnloadAssets --run DetectLeaks.RuntimeGC",
     "textures of type Rgba"},
    {"record", "--device oculus --run DemoRecorderManager.SaveRecording", "ticks to demo.xml"},
    {"playback", "--run DemoRecorderManager.ToggleSmoothing --wait 3", "FixedCam [Playing]",
     "record --device gearvr --run DemoRecorderManager.SolveBomb"},
};
// clang-format on

class DevScenesTest : public GameTest, public testing::WithParamInterface<DevSceneRun> {};

TEST_P(DevScenesTest, OpensAndRunsItsCommandsWithoutAnError) {
    const DevSceneRun& run = GetParam();
    // The started programs inherit this directory, and the relative "data" in their options lies
    // in it too. A first run and the one after it therefore share their files, which is how
    // playback comes to its recording.
    std::filesystem::current_path(Folder);  // for what the tools write
    if (!run.Before.empty()) {
        // Without what this run leaves behind the next one would only fail for a misleading
        // reason, so the test stops here.
        ASSERT_EQ(RunProgram("vantorel --headless --data-dir data --scene dev/" + run.Before).ExitCode, 0);
    }
    const ProgramResult result =
        RunProgram(fmt::format("vantorel --headless --data-dir data --scene dev/{} {}", run.Scene, run.Options));
    EXPECT_EQ(result.ExitCode, 0) << result.Output;  // any error ends the run with 1
    EXPECT_THAT(result.Output, testing::HasSubstr(run.Prints));
}

// The index keeps the names unique where a scene has several rows, as in headset7 and headset8.
INSTANTIATE_TEST_SUITE_P(, DevScenesTest, testing::ValuesIn(DEV_SCENE_RUNS),
                         [](const auto& run) { return fmt::format("{}{}", run.param.Scene, run.index); });

TEST(DevScenesTableTest, HasEveryScene) {
    // The file name without its extension has to equal the scene of at least one row, and several
    // rows are fine. A scene that has none is named in the failure.
    for (const std::filesystem::path file : engine::Resources::List("scenes/dev", ".json"))
        EXPECT_NE(std::ranges::count(DEV_SCENE_RUNS, file.stem().string(), &DevSceneRun::Scene), 0) << file;
}

}  // namespace
