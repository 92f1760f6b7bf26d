#include "devtools/capture/ControlsMockups.h"
#include "devtools/capture/Screenshots.h"
#include "devtools/capture/SingleShots.h"
#include "devtools/capture/WebPictures.h"
#include "devtools/defuser/DefuseBot.h"
#include "devtools/testing/TestManager.h"
#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/assets/Texture.h"
#include "engine/scene/Scenes.h"
#include "flow/loading/Preloader.h"
#include "input/QvInputManager.h"
#include "menus/diagrams/ControlsPoster.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizationManager.h"
#include "progress/PlayerSettingsManager.h"
#include "support/Devices.h"
#include "support/GameTest.h"
#include "support/Languages.h"
#include "support/RunProgram.h"

namespace capture_test {

using namespace engine;
using namespace game;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
namespace fs = std::filesystem;

/// In English, and in "zz", which has a few words of its own.
class Capture : public GameTest {
protected:
    Capture() {
        fs::current_path(Folder);
        for (const auto& [name, text] : MadeUpLanguages({"en", "zz"})) AddResource(name, text);
        AddResource("languages/zz/Words.json",
                    R"({ "FreeplayDevice/label_time": "ZZZZZZ", "Controls/posterTitle": "ZZZZ" })");
        LocalizationManager::Create();
    }

    /// The upper right quarter of its view is half-clear red; the rest is clear.
    static Camera& MakeCamera() {
        Make(R"({ "position": [1, 1, 1], "quad": [2, 2],
                  "material": { "colour": "#ff000080", "unlit": true, "blend": "Transparent" } })");
        return *Make(R"({ "components": [{ "type": "Camera", "OrthographicSize": 1, "Background": "#00000000" }] })")
                    .GetComponent<Camera>();
    }
    static Texture Read(const fs::path& file) {
        const TexturePtr picture = Texture::Load(file);
        if (!picture) throw std::runtime_error("No picture at " + file.string());
        return *picture;
    }
    static glm::ivec2 SizeOf(const fs::path& file) {
        const Texture picture = Read(file);
        return {picture.Width(), picture.Height()};
    }
    static bool HasAlphaChannel(const fs::path& png) { return ReadFile(png).value().at(25) == 6; }
    /// Sorted.
    static std::vector<std::string> FilesBelow(const fs::path& folder) {
        std::set<std::string> names;
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) names.insert(entry.path().filename());
        return {names.begin(), names.end()};
    }
    static void Await(Task task) {
        const TaskHandle running = GameObject::Create("Caller").AddComponent<Component>().StartTask(std::move(task));
        ASSERT_TRUE(RunUntil([&] { return !running.IsRunning(); }));
    }
    void RunFixture(const std::string& name) {
        AbstractPlatformUtil::SetInstance(std::make_unique<DesktopPlatformUtil>(/*verifiesManual=*/true));
        Scenes::Load(Preloader::SCENE_NAME);
        TestManager::RunAutomatedTests({name}, false, false, false, 0, 6);
        // The manual's pages come from a worker, for which the frames do not wait.
        ASSERT_TRUE(RunUntil(Application::IsQuitting, 1e5f));
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("This is no error")));
        EXPECT_EQ(Application::ExitCode(), 0);
    }

    DefuseBotScreenshotCapture Writer;
};

TEST_F(Capture, ACropIsCountedFromTheLowerLeftAndItsSizeIsCutOff) {
    MakeCamera();
    Writer.TakeCroppedScreenshot({"new/folder/crop.png", {100, 100}, {{0.3f, 0.4f}, {0.509f, 0.6f}}});
    const Texture crop = Read("new/folder/crop.png");
    EXPECT_EQ(SizeOf("new/folder/crop.png"), glm::ivec2(50, 60));
    EXPECT_EQ(crop.Pixel(19, 49).A, 0);
    EXPECT_EQ(crop.Pixel(20, 50).A, 0);
    EXPECT_NEAR(crop.Pixel(20, 49).A, 0.5, 0.01);
    EXPECT_NEAR(crop.Pixel(20, 49).R, 1, 0.01) << "alpha is not multiplied in";
}

TEST_F(Capture, TheFileHasAnAlphaChannelOnlyIfAskedTo) {
    MakeCamera();
    Writer.TakeCroppedScreenshot({"clear.png", {16, 16}});
    Writer.TransparentBackground = false;
    Writer.TakeCroppedScreenshot({"opaque.png", {16, 16}});
    Writer.ImageType = DefuseBotScreenshotCapture::ImageTypeEnum::JPEG;
    Writer.TakeCroppedScreenshot({"photo.jpg", {16, 16}});
    EXPECT_TRUE(HasAlphaChannel("clear.png"));
    EXPECT_FALSE(HasAlphaChannel("opaque.png"));
    EXPECT_NEAR(Read("opaque.png").Pixel(15, 0).R, 0.5, 0.01);
    EXPECT_THAT(ReadFile("photo.jpg").value(), testing::StartsWith("\xff\xd8"));
}

TEST_F(Capture, APictureWithoutANameNeverTakesThatOfAnEarlierOne) {
    Scenes::Load("dev/posters");
    RunFrames(2);
    for (int shot = 0; shot < 3; ++shot) Writer.TakeCroppedScreenshot({"", {16, 16}});
    const fs::path day = *fs::directory_iterator("Screenshots");
    EXPECT_THAT(day.filename().string(), testing::MatchesRegex("2[0-9]{7}"));
    EXPECT_THAT(FilesBelow(day),
                ElementsAre("zandr-en-dev-posters.png", "zandr-en-dev-posters_1.png", "zandr-en-dev-posters_2.png"));
    fs::remove(day / "zandr-en-dev-posters.png");
    Writer.TakeCroppedScreenshot({"", {16, 16}});
    EXPECT_THAT(FilesBelow(day), ElementsAre(EndsWith("_1.png"), EndsWith("_2.png"), EndsWith("_3.png")));
}

TEST_F(Capture, LanguageAndTimeArePutBackAlsoAfterAFailure) {
    MakeCamera();
    Localization::ChangeLanguageByLanguageCode("zz", true);
    Time::Scale = 3;
    Await(Writer.TakeCroppedScreenshotAllLanguagesRoutine({"LANG/LANG_a.png", {16, 16}}));
    EXPECT_TRUE(fs::exists("en/en_a.png") && fs::exists("zz/zz_a.png"));

    const ScreenshotRequest belowAFile{"LANG/LANG_a.png/b.png", {16, 16}};
    EXPECT_ANY_THROW(Writer.TakeCroppedScreenshotAllLanguages(belowAFile, /*initializeRules=*/true));
    EXPECT_EQ(Localization::GetCurrentLanguageCode(), "zz");
    Await(Writer.TakeCroppedScreenshotAllLanguagesRoutine(belowAFile));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("en_a.png")));
    EXPECT_EQ(Localization::GetCurrentLanguageCode(), "zz");
    EXPECT_EQ(PlayerSettingsManager::Instance().PlayerSettings().LanguageCode, "zz");
    EXPECT_EQ(Time::Scale, 3);
}

TEST_F(Capture, TheDefuserEndsInEnglishAfterAllLanguagesOnly) {
    MakeCamera();
    DefuseBot::FirstScheme = ControlType::Gamepad;
    DefuseBot& bot = GameObject::Create("Bot").AddComponent<DefuseBot>();
    Localization::ChangeLanguageByLanguageCode("zz", true);
    Await(bot.TakeScreenshot({"one.png", {16, 16}}, true, /*allLanguages=*/false));
    EXPECT_EQ(Localization::GetCurrentLanguageCode(), "zz");
    Await(bot.TakeScreenshot({"LANG.png", {16, 16}}, true, /*allLanguages=*/true));
    EXPECT_EQ(Localization::GetCurrentLanguageCode(), "en");
}

TEST_F(Capture, TheMarketingFixtureWritesEveryPictureInEveryLanguage) {
    Screenshots::Scale = 1 / 16.0f;
    if (IS_SANITIZED) Screenshots::OnlyLanguages = {"zz"};
    RunFixture("CaptureMarketingScreenshotsTestFixture");
    for (const std::string& code : Screenshots::Languages()) {
        for (const char* name : {"LANG_gameplay", "LANG_gameplay2", "LANG_gameplay-red", "LANG_freeplaydevice",
                                 "LANG_ZoomedSimon", "LANG_ZoomedMaze", "LANG_ZoomedComplexWires", "in-game-manual"}) {
            const auto file = Screenshots::InLanguage(fmt::format("Screenshots/marketing/LANG/{}.png", name), code);
            EXPECT_EQ(SizeOf(file), glm::ivec2(277, 128));
            EXPECT_FALSE(HasAlphaChannel(file)) << file;
        }
        for (const char* side : {"left", "right"}) {
            const auto file =
                fmt::format("Screenshots/marketing/Bomby McBombface/{0}/{0}_Bomby McBombface {1} side.png", code, side);
            const Texture hero = Read(file);
            ASSERT_EQ(SizeOf(file), glm::ivec2(240, 135));
            EXPECT_EQ(hero.Pixel(120, 67).A, 1);
            for (int x = 0; x < 240; ++x) ASSERT_EQ(hero.Pixel(x, 0).A + hero.Pixel(x, 134).A, 0) << file;
        }
    }
    EXPECT_EQ(Localization::GetCurrentLanguageCode(), "en");
    if (IS_SANITIZED) return;
    EXPECT_NE(ReadFile("Screenshots/marketing/en/en_freeplaydevice.png"),
              ReadFile("Screenshots/marketing/zz/zz_freeplaydevice.png"));
    EXPECT_GT(Read("Screenshots/marketing/en/in-game-manual.png").Pixel(130, 4).G, 0.9) << "the paper of a page";
}

TEST_F(Capture, TheVerificationFixtureCutsOutTheScreen) {
    Screenshots::Scale = 0.25f;
    RunFixture("CaptureVerificationScreenshotsTestFixture");
    for (const fs::path code : {"en", "zz"})
        EXPECT_EQ(SizeOf("Screenshots/codexaweb/img/lang" / code / "verification-screen.jpg"), glm::ivec2(288, 253));
}

TEST_F(Capture, WhereNothingCanDrawTheCaseFails) {
    setenv("__EGL_VENDOR_LIBRARY_FILENAMES", "none.json", 1);
    const ProgramResult result = RunProgram(
        "vantorel --headless --data-dir data --verify-manual -runTests CaptureVerificationScreenshotsTestFixture");
    EXPECT_EQ(result.ExitCode, 1);
    EXPECT_THAT(result.Output, HasSubstr("FAILED CaptureVerificationScreen (None): Nothing can be drawn"));
    EXPECT_FALSE(fs::exists("Screenshots"));
}

TEST_F(Capture, EachPosterThereIsGetsItsPicturesAndWords) {
    Screenshots::Scale = 0.1f;
    Scenes::Load("dev/posters");
    RunFrames(2);
    World::FindComponent<ControlsPosterScreenshotCapture>()->CaptureCodexaWebImagesInAllLanguages();
    const fs::path folder = "Screenshots/codexaweb/img/lang";
    EXPECT_EQ(FilesBelow(folder / "zz").size(), 12u);
    EXPECT_FALSE(fs::exists(folder / "en/Controls-PS4Gamepad.jpg"));
    EXPECT_EQ(SizeOf(folder / "en/Controls-PCMouse.jpg"), glm::ivec2(50, 50));
    EXPECT_NE(ReadFile(folder / "en/Controls-PCMouse.jpg"), ReadFile(folder / "zz/Controls-PCMouse.jpg"));

    auto& mockup = *World::FindComponent<ControlsPosterMockup>();
    const ControlsPoster& poster = *World::FindComponent<ControlsPoster>();
    mockup.MockUp("PCSteamVR");
    EXPECT_EQ(Localization::GetTerm(*poster.Owner().Find("Print/stepBack")), "Controls/stepBackMotionSingleTrigger");
    EXPECT_TRUE(poster.ManualText->IsActiveSelf());
    for (const auto& [type, caption] : mockup.ControlsPosterTemplates)
        EXPECT_EQ(caption->IsActiveSelf(), type == ControlsMockEnum::PCSteamVR);
    mockup.MockUp("PS4Gamepad");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Could not load material for MockType PS4Gamepad")));
    EXPECT_FALSE(poster.ManualText->IsActiveSelf());
}

TEST_F(Capture, TheDossierTakesTheConsoleForNoHeadset) {
    QvInputManager::Create();
    const GameObject& tab = *Make(R"({ "use": "dossier/Dossier", "children": [
        { "name": "Tab", "components": [{ "type": "VRToggle", "DisableInNonVR": true }] } ] })")
                                 .Find("Tab");
    auto& mockup = GameObject::Create("Mockup").AddComponent<DossierControlsMockup>();
    for (const auto& [type, isShown] : {std::pair("PCGamepad", true), {"PS4Gamepad", false}, {"AndroidGaze", true}}) {
        mockup.MockUp(type);
        EXPECT_EQ(tab.IsActiveSelf(), isShown) << type;
    }
}

TEST_F(Capture, ShotsWithinOneSecondAllStay) {
    AbstractPlatformUtil::SetInstance(Platforms::Create("steamvr"));
    Camera& camera = MakeCamera();
    camera.FieldOfView = 20;
    auto& hiRes = camera.Owner().AddComponent<CaptureScreenshot>();
    hiRes.resWidth = hiRes.resHeight = 16;
    camera.Owner().AddComponent<QuickScreenshotTool>();
    for (const bool isDown : {true, false, true, false}) {
        Input::FeedKey(Key::P, isDown);
        SimulatedHeadset::Current()->FedHand(Side::Right).IsConnected = true;
        SimulatedHeadset::Current()->FedHand(Side::Right).Set(ControllerButton::PadClick, isDown);
        RunFrames(2);
    }
    EXPECT_EQ(FilesBelow("Screenshots").size(), 2u);
    EXPECT_THAT(FilesBelow(Application::PersistentDataPath),
                testing::Contains(testing::StartsWith("HighResScreenshot_16x16_2")).Times(2));
    EXPECT_EQ(camera.FieldOfView, 20);
}

TEST_F(Capture, TheSaverWritesOneUprightFrameOnceItsCameraRuns) {
    Camera& camera = MakeCamera();
    camera.SetEnabled(false);
    camera.Owner().AddComponent<ScreenshotSaver>().RequestScreenshot("frame.png");
    RunFrames(2);
    EXPECT_FALSE(fs::exists("frame.png"));
    camera.SetEnabled(true);
    RunFrames();
    EXPECT_GT(Read("frame.png").Pixel(700, 100).R, 0.4);
    EXPECT_FALSE(HasAlphaChannel("frame.png"));
    EXPECT_FALSE(camera.GetComponent<ScreenshotSaverWorker>());
}

}  // namespace capture_test
