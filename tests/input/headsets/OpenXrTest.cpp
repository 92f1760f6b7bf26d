// The game's OpenXR code, through the real loader and its validation layer, against tools/testruntime.

#include <dlfcn.h>

#include "engine/Application.h"
#include "engine/data/Resources.h"
#include "engine/headset/Headset.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "flow/SceneManager.h"
#include "flow/ScreenFaderUtil.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Platforms.h"
#include "progress/ProgressionManager.h"
#include "support/RoundTest.h"
#include "support/RunProgram.h"
#include "support/XServer.h"
#include "testruntime/Stage.h"

// The loader leaks a few kilobytes, partly from libraries that are unloaded by then and can't be told from ours.
static bool hasUsedLoader = false;
extern "C" int __lsan_is_turned_off() {
    return hasUsedLoader;
}

namespace {

using engine::Application;
using engine::ControllerButton;
using engine::Headset;
using engine::Side;
using engine::Vec2;
using engine::Vec3;
using testing::HasSubstr;
using testruntime::Stage;

class OpenXr : private XServer, public RoundTest {
protected:
    Stage& Runtime = LoadRuntime();

    /// Ends with the focus.
    void PutOn() {
        engine::Screen::SetSize(320, 240);
        engine::Quality::Level = engine::QualityLevel::Medium;
        game::AbstractPlatformUtil::SetInstance(game::Platforms::Create("headset"));
        engine::Graphics::OpenWindow("Test");
        ASSERT_TRUE(RunUntil([] { return Headset::Current()->HasFocus(); }, 1));
    }

    ProgramResult RunGame() const {
        return RunProgram(fmt::format("vantorel --device headset --data-dir '{}'", Folder.string()));
    }

    /// The red of the pixel in that direction from an eye.
    int RedAt(int eye, Vec2 tangents) const {
        const XrFovf angles = Stage::LEFT_EYE;
        const Vec2 least = glm::tan(Vec2(eye == 0 ? angles.angleLeft : -angles.angleRight, angles.angleDown));
        const Vec2 most = glm::tan(Vec2(eye == 0 ? angles.angleRight : -angles.angleLeft, angles.angleUp));
        const glm::ivec2 pixel = (tangents - least) / (most - least) * Vec2(Stage::EYE_WIDTH, Stage::EYE_HEIGHT);
        return Runtime.Pictures[eye].at(4 * (pixel.y * Stage::EYE_WIDTH + pixel.x));
    }

    ~OpenXr() override { EXPECT_EQ(Application::ExitCode(), expectedExitCode); }

    int expectedExitCode = 0;

private:
    static Stage& LoadRuntime() {
        const std::filesystem::path folder = engine::Resources::ProgramFolder();
        setenv("XR_RUNTIME_JSON", (folder / "test-runtime.json").c_str(), 1);
        setenv("XR_ENABLE_API_LAYERS", "XR_APILAYER_LUNARG_core_validation", 1);
        hasUsedLoader = true;
        setenv("ASAN_OPTIONS", "detect_leaks=0", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        setenv("SDL_VIDEODRIVER", "wayland", 1);  // as some desktops have it
        void* library = dlopen((folder / "libtest-runtime.so").c_str(), RTLD_NOW);
        if (!library) throw std::runtime_error(dlerror());
        return *reinterpret_cast<decltype(&TestRuntimeStage)>(dlsym(library, "TestRuntimeStage"))();
    }
};

/// A quarter turn to the left.
constexpr XrQuaternionf TO_THE_LEFT{0, 0.7071068f, 0, 0.7071068f};

TEST_F(OpenXr, EachEyeSeesAThingWhereItIsInItsOwnGreyAndBehindItsOwnFade) {
    PutOn();
    Make(R"({"use": "input/rigs/Space"})");
    Make(R"({"position": [-0.5, 0.1, 0.15], "sphere": 0.015, "material": {"colour": "#808080", "unlit": true}})");
    Runtime.Head = {TO_THE_LEFT, {0, 0, -0.05f}};
    RunFrames(2);

    // It is half a metre ahead, and a tenth of a metre up and to the right.
    const Vec2 fromLeftEye(0.264f, 0.2f), fromRightEye(0.136f, 0.2f);
    EXPECT_EQ(RedAt(0, fromLeftEye), 128);
    EXPECT_EQ(RedAt(1, fromRightEye), 128);
    EXPECT_EQ(RedAt(0, fromRightEye), 0);
    EXPECT_EQ(RedAt(1, fromLeftEye), 0);

    Runtime.SeesTheRoom = false;
    Runtime.Head.position = {0, -1, 0};
    RunFrames();
    EXPECT_EQ(RedAt(0, fromLeftEye), 128) << "a position that is not valid moves nothing";

    game::ScreenFaderUtil::CosmeticFader().FadeIn(engine::WHITE, 1000, /*hold=*/false);
    RunFrames(2);
    for (const int eye : {0, 1}) EXPECT_GT(RedAt(eye, {-0.5f, -0.9f}), 250);
}

TEST_F(OpenXr, ANoticeStandsInTheWorldWhileTheHeadTurns) {
    PutOn();
    Make(R"({"use": "input/rigs/Space"})");
    Make(R"({"components": [{"type": "Canvas", "InHeadset": "World"}],
             "children": [{"rect": {"size": [100, 400]}, "image": {"Colour": "#c00000"}}]})");
    RunFrames();
    EXPECT_EQ(RedAt(0, {0.027f, -0.1f}), 0xc0);
    Runtime.Head.orientation = {0, std::sin(0.2f), 0, std::cos(0.2f)};
    RunFrames();
    EXPECT_EQ(RedAt(0, {0.027f, -0.1f}), 0);
    EXPECT_EQ(RedAt(0, {0.45f, -0.1f}), 0xc0);
}

TEST_F(OpenXr, EveryMakersControllersPressGrabAndCallTheMenu) {
    struct Inputs {
        const char *Profile, *Trigger, *Grip, *Menu;
    };
    PutOn();
    for (const auto& [profile, trigger, grip, menu] :
         {Inputs{"khr/simple_controller", "select/click", "select/click", "menu/click"},
          Inputs{"oculus/touch_controller", "trigger/value", "squeeze/value", "b/click"},
          Inputs{"valve/index_controller", "trigger/value", "squeeze/value", "b/click"},
          Inputs{"htc/vive_controller", "trigger/value", "squeeze/click", "menu/click"},
          Inputs{"microsoft/motion_controller", "trigger/value", "squeeze/click", "menu/click"}}) {
        Runtime.Profile = fmt::format("/interaction_profiles/{}", profile);
        for (const auto& [input, button] :
             {std::pair(trigger, ControllerButton::Trigger), std::pair(grip, ControllerButton::Grip),
              std::pair(menu, ControllerButton::Menu)}) {
            Runtime.Inputs = {{fmt::format("/user/hand/right/input/{}", input), 1}};
            RunFrames();
            EXPECT_TRUE(Headset::Current()->Hand(Side::Right).IsHeld(button)) << profile << ' ' << input;
            EXPECT_FALSE(Headset::Current()->Hand(Side::Left).IsHeld(button)) << profile << ' ' << input;
        }
    }
}

TEST_F(OpenXr, HandsComeAndGoAndTheOriginFollowsThePlayer) {
    PutOn();
    Headset& headset = *Headset::Current();
    const engine::Controller& hand = headset.Hand(Side::Left);
    Runtime.Hands[0] = {true, {TO_THE_LEFT, {0.1f, -0.2f, -0.3f}}, {0, 0, -2}, {0, 3, 0}};
    RunFrames();
    headset.Vibrate(Side::Left, 0.5f, 0.1f);
    EXPECT_EQ(hand.Pose.Position, Vec3(0.1f, -0.2f, 0.3f));
    EXPECT_LT(glm::distance(hand.Pose.Forward(), -engine::RIGHT), 1e-4f);
    EXPECT_EQ(hand.Velocity, Vec3(0, 0, 2));
    EXPECT_EQ(hand.AngularVelocity, Vec3(0, -3, 0)) << "to the left";
    EXPECT_EQ(Runtime.Hands[0].Vibration, 0.5f);

    Runtime.Hands[0].IsOn = false;
    RunFrames();
    EXPECT_FALSE(hand.IsConnected);
    EXPECT_TRUE(headset.Hand(Side::Right).IsConnected);

    Runtime.Head = {TO_THE_LEFT, {1, 0.2f, 2}};
    Runtime.HasRecentered = true;
    headset.SetTrackingOrigin(Headset::Origin::Floor);
    RunFrames();
    EXPECT_LT(glm::distance(headset.Head().Position, Vec3(0, 0.2f - Stage::FLOOR, 0)), 1e-4f);
    EXPECT_LT(glm::distance(headset.Head().Forward(), engine::FORWARD), 1e-4f);
}

TEST_F(OpenXr, TheGamePausesForAnotherProgramAndEndsWhenItIsAskedTo) {
    std::vector<bool> pauses;
    Application::OnPause.Add(&pauses, [&](bool paused) { pauses.push_back(paused); });
    PutOn();
    Runtime.NextStates = {XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_SYNCHRONIZED};
    const int drawn = Runtime.FramesWithPicture;
    RunFrames(2);
    EXPECT_EQ(Runtime.FramesWithPicture, drawn);
    Runtime.NextStates = {XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_FOCUSED};
    RunFrames(2);
    EXPECT_THAT(pauses, testing::ElementsAre(true, false));
    Application::OnPause.Remove(&pauses);

    Runtime.NextStates = {XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_SYNCHRONIZED, XR_SESSION_STATE_STOPPING};
    RunFrames();
    EXPECT_TRUE(Application::IsQuitting());
}

TEST_F(OpenXr, NoFrameIsLeftUndrawnOnTheWayIntoARound) {
    Runtime.Name = "SteamVR/OpenXR";
    PutOn();
    EXPECT_EQ(game::AbstractPlatformUtil::Instance().PlatformSubtype,
              game::AbstractPlatformUtil::PlatformSubtypeEnum::SteamVR);
    engine::Quality::Level = engine::QualityLevel::Low;
    const int drawn = Runtime.FramesWithPicture;
    const auto first = engine::Time::FrameCount();
    engine::Time::Scale = 10;
    EnterRound({game::ComponentTypeEnum::Wires});
    EXPECT_EQ(Runtime.FramesWithPicture - drawn, engine::Time::FrameCount() - first);
}

// The switch takes longer than a frame, and meanwhile the runtime shows the last picture again.
TEST_F(OpenXr, AroundTheSwitchOfAScenePicturesAreBlack) {
    PutOn();
    engine::Quality::Level = engine::QualityLevel::Low;
    Runtime.ShouldRender = false;
    ReachSetup();
    Runtime.ShouldRender = true;
    const auto brightest = [this] {
        int most = 0;
        for (const auto& picture : Runtime.Pictures)
            for (std::size_t i = 0; i < picture.size(); ++i)
                if (i % 4 != 3) most = std::max<int>(most, picture[i]);
        return most;
    };
    RunFrames();
    ASSERT_GT(brightest(), 100);

    engine::Time::Scale = 10;
    game::SceneManager::Instance->StartMission("firsttime");
    ASSERT_TRUE(RunUntil([] { return engine::Scenes::ActiveName() == "gameplayScene"; }));
    EXPECT_EQ(brightest(), 0) << "the last of the old scene";
    RunFrames();
    EXPECT_EQ(brightest(), 0) << "the first of the new one";
}

TEST_F(OpenXr, AHandGrabsTheBombAndLiftsIt) {
    PutOn();
    Runtime.ShouldRender = false;
    StartRound({game::ComponentTypeEnum::Wires});
    const Vec3 start = Bomb().Owner().Position(), fromHead = start - engine::Camera::Main()->Owner().Position();
    Stage::Hand& hand = Runtime.Hands[0];
    hand.Pose.position = {fromHead.x, fromHead.y, -fromHead.z};
    RunSeconds(0.5f);
    Runtime.Inputs["/user/hand/left/input/squeeze/value"] = 1;
    RunFrames(3);
    EXPECT_GT(hand.Vibration, 0);
    for (int frame = 0; frame < 60; ++frame, RunFrames()) hand.Pose.position.y += 0.005f;
    for (const XrSessionState state : {XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_FOCUSED}) {
        EXPECT_NEAR(Bomb().Owner().Position().y, start.y + 0.3f, 0.02f);
        Runtime.NextStates = {state};
        RunSeconds(1);
    }
    EXPECT_NEAR(Bomb().Owner().Position().y, start.y + 0.3f, 0.02f);

    hand.IsOn = false;
    RunSeconds(2);
    EXPECT_NEAR(Bomb().Owner().Position().y, start.y, 0.02f) << "a controller that goes off lets go";
}

TEST_F(OpenXr, WhenTheRuntimeDiesTheGameSavesBeforeItClosesAnythingAndFails) {
    PutOn();
    Runtime.ShouldRender = false;
    ReachSetup();
    game::ProgressionManager::Instance().RecordBeatMission("unsaved");
    Runtime.DiesAfter = Runtime.Frames + 1;
    RunFrames(2);
    EXPECT_TRUE(Application::IsQuitting());
    expectedExitCode = 1;
    Application::OnQuitting.Add(this, [this] { EXPECT_TRUE(Runtime.HasSession); });
    Application::Shutdown();
    Application::OnQuitting.Remove(this);
    EXPECT_FALSE(Runtime.HasSession);
    EXPECT_THAT(engine::ReadFile(Application::PersistentDataPath / "progression.xml").value_or(""),
                HasSubstr("unsaved"));
}

TEST_F(OpenXr, WhatIsMissingIsSaidInOneLine) {
    unsetenv("XR_ENABLE_API_LAYERS");  // it has a line of its own
    for (const auto& [variable, value, words] :
         {std::tuple("TEST_RUNTIME_DIES_AFTER", "3", "The headset's runtime has gone away"),
          std::tuple("TEST_RUNTIME_HAS_NO_HEADSET", "1", "is it plugged in?"),
          std::tuple("TEST_RUNTIME_DIES_AFTER", "0", "is it running?"),
          std::tuple("XR_RUNTIME_JSON", "/nowhere.json", "no OpenXR runtime is installed")}) {
        setenv(variable, value, 1);
        const ProgramResult result = RunGame();
        EXPECT_EQ(result.ExitCode, 1) << words;
        EXPECT_THAT(result.Output, HasSubstr(words));
        EXPECT_EQ(std::ranges::count(result.Output, '\n'), 1) << result.Output;
    }
}

}  // namespace
