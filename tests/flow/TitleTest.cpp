#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/Application.h"
#include "engine/audio/PlaylistController.h"
#include "engine/data/Resources.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/input/Gamepads.h"
#include "engine/input/Input.h"
#include "engine/localization/Localizer.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/loading/FailureMessage.h"
#include "flow/loading/LoadingManager.h"
#include "flow/loading/LoadingOverlay.h"
#include "flow/loading/Preloader.h"
#include "flow/loading/ShortCut.h"
#include "flow/music/MusicManager.h"
#include "flow/states/SetupState.h"
#include "input/QvInputManager.h"
#include "manual/web/ManualSharingUtil.h"
#include "platform/AndroidPlatformUtil.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/Platforms.h"
#include "platform/files/FileUtilityHelper.h"
#include "platform/localization/Localization.h"
#include "platform/logging/LogMan.h"
#include "platform/services/AbstractServices.h"
#include "progress/CurrentProfileHUD.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/ProgressionManager.h"
#include "progress/UserManager.h"
#include "support/RoundTest.h"

namespace title_test {

using namespace game;
using engine::Input;
using engine::World;

/// A platform's services whose user has yet to sign in.
struct SignInServices : AbstractServices {
    bool IsSignedIn = false;
    std::vector<std::function<void(bool)>> Requests;

    bool HasActiveUser() const override { return IsSignedIn; }
    void RequestUserSignIn(std::function<void(bool)> onComplete) override { Requests.push_back(onComplete); }
};

class Title : public RoundTest {
protected:
    Title() { engine::Gamepads::Attach(pad); }

    static void Launch() {
        LogMan::ForceLoggingOn();
        engine::Scenes::Load(Preloader::SCENE_NAME);
    }
    static bool IsListening() {
        const auto* title = World::FindComponent<LoadingManager>();
        return title && title->IsListeningForContinue();
    }
    static void ReachTitle() { ASSERT_TRUE(RunUntil(IsListening, 2)); }
    static void Click() {
        Input::FeedButton(engine::MouseButton::Left, true);
        RunFrames();
        Input::FeedButton(engine::MouseButton::Left, false);
        RunFrames();
    }
    void Tap(engine::PadControl button) const {
        for (const bool isDown : {true, false}) {
            pad->FeedButton(button, isDown);
            RunFrames();
        }
    }
    static void BeAReturningPlayer() {
        ProgressionManager::Instance().RecordHasWatchedGameOverview();
        ProgressionManager::Instance().RecordHasCompletedControlsTutorial();
    }

    const engine::SharedDevice pad = std::make_shared<engine::InputDevice>("Pad");
};

TEST_F(Title, WaitsForAPressAndAGamepadsComesFirst) {
    Launch();
    ReachTitle();
    RunSeconds(10);
    EXPECT_TRUE(IsListening() && LoadingManager::IsAwaitingUserAtEngagementScreen);
    EXPECT_FALSE(LoadingOverlay::Instance->IsVisible());
    pad->FeedButton(engine::PadControl::Action1, true);
    RunFrames();
    EXPECT_TRUE(LoadingOverlay::Instance->IsVisible());
    Reach(State::Unlock);
    EXPECT_EQ(QvInputManager::CurrentControlType(), ControlType::Gamepad);
    EXPECT_EQ(QvInputManager::CurrentDevice, pad);
    EXPECT_FALSE(LoadingOverlay::Instance->IsVisible());
}

TEST_F(Title, ATapChoosesTheTouchControls) {
    AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>());
    Launch();
    ReachTitle();
    Click();
    Reach(State::Unlock);
    EXPECT_EQ(QvInputManager::CurrentControlType(), ControlType::Touch);
}

TEST_F(Title, AReturningPlayerIsInTheSetupRoomAndThenInARoundWithinSeconds) {
    Launch();
    ReachTitle();
    BeAReturningPlayer();
    Click();
    ASSERT_TRUE(
        RunUntil([] { return SceneManager::Instance && Scene().SetupState && Scene().SetupState->IsReady(); }, 3));
    EXPECT_EQ(QvInputManager::CurrentControlType(), ControlType::Mouse);

    const auto isIn = [](const char* scene) { return [scene] { return engine::Scenes::ActiveName() == scene; }; };
    for (const bool isHurried : {false, true}) {
        ReachSetup();
        const double start = engine::Time::Now();
        Scene().StartMission("firsttime");
        ASSERT_TRUE(RunUntil(isIn("gameplayLoadingScene"), 4));
        while (isHurried && isIn("gameplayLoadingScene")()) Click();
        Reach(State::Gameplay);
        EXPECT_LT(engine::Time::Now() - start, isHurried ? 2 : 4);
        Scene().ReturnToSetupState();
    }
}

TEST_F(Title, AsksForOneSignInAtATime) {
    struct Platform : DesktopPlatformUtil {
        bool AllowUserChangeOnTitleScreen() const override { return true; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Platform>());
    AbstractServices::SetInstance(std::make_unique<SignInServices>());
    auto& services = static_cast<SignInServices&>(AbstractServices::Instance());
    Launch();
    RunFrames(2);
    PlayerSettingsManager::Instance().PlayerSettings().SkipTitleScreen = true;
    RunSeconds(1);
    Click();
    ASSERT_EQ(services.Requests.size(), 1u);
    services.Requests[0](false);
    RunSeconds(1);
    EXPECT_TRUE(IsListening());

    pad->FeedButton(engine::PadControl::Action1, true);
    Click();
    ASSERT_EQ(services.Requests.size(), 2u);
    services.IsSignedIn = true;
    UserManager::Instance()->ChangeUser(User{"Mirel"});
    EXPECT_TRUE(World::FindComponent<CurrentProfileHUD>());
    services.Requests[1](true);
    Reach(State::Unlock);
}

TEST_F(Title, AButtonThatMayNotChooseTheGamepadDoesNothingAndTheFourthAsksForAnotherUser) {
    struct Platform : DesktopPlatformUtil {
        bool SwapControllerButtons() const override { return true; }
        bool AllowGamepadAction2ButtonForControlsSwitch() const override { return false; }
        bool AllowUserChangeOnTitleScreen() const override { return true; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Platform>());
    AbstractServices::SetInstance(std::make_unique<SignInServices>());
    auto& services = static_cast<SignInServices&>(AbstractServices::Instance());
    services.IsSignedIn = true;
    Launch();
    ReachTitle();
    Tap(engine::PadControl::Action2);
    Tap(engine::PadControl::Action4);
    EXPECT_TRUE(IsListening());
    EXPECT_EQ(services.Requests.size(), 1u);
}

TEST_F(Title, ASettingSkipsIt) {
    Launch();
    RunFrames(2);
    PlayerSettingsManager::Instance().PlayerSettings().SkipTitleScreen = true;
    Reach(State::Unlock);
    EXPECT_EQ(QvInputManager::CurrentControlType(), ControlType::Mouse);
}

TEST_F(Title, TurningToAHeadsetLeadsThroughTheTitleAgain) {
    struct Platform : DesktopPlatformUtil {
        bool AutomaticallyAssignControllers() const override { return true; }
        bool AllowVRInitOnTitleScreen() const override { return true; }
        void SetupVRDevicePostLaunch() override { OnVRModeChanged(true); }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Platform>());
    Launch();
    ReachTitle();
    QvInputManager::Instance->SetCurrentDevice(pad);
    Tap(engine::PadControl::Action4);
    EXPECT_FALSE(IsListening());
    ReachTitle();
    Tap(engine::PadControl::Action1);
    Reach(State::Unlock);
    EXPECT_EQ(QvInputManager::CurrentControlType(), ControlType::Gamepad);
}

TEST_F(Title, HandsCanBeginAfterAGamepad) {
    AbstractPlatformUtil::SetInstance(Platforms::Create("steamvr"));
    Launch();
    ReachTitle();
    BeAReturningPlayer();
    engine::SimulatedHeadset::Current()->FeedHead({{}, engine::Euler(0, 70, 0)});
    Tap(engine::PadControl::Action1);
    Reach(State::Setup);
    EXPECT_LT(engine::Angle(engine::Camera::Main()->Owner().Rotation(), engine::NO_ROTATION), 1) << "recentred";
    Scene().FadeOutAndReturnToEngagementScreen({});
    ReachTitle();
    engine::SimulatedHeadset::Current()->FedHand(engine::Side::Right).Set(engine::ControllerButton::Trigger, true);
    RunFrames(2);
    EXPECT_TRUE(QvInputManager::IsMotionControlMode());
}

TEST_F(Title, AHeadsetMayStayDarkAWhileLonger) {
    struct Platform : DesktopPlatformUtil {
        bool IsVRMode() const override { return true; }
        bool DelayInitialVRFadeIn() const override { return true; }
        float GetDelayVRFadeInTime() const override { return 3; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Platform>());
    Launch();
    RunSeconds(2.5f);
    EXPECT_EQ(ScreenFaderUtil::OverlayColor(), engine::BLACK);
    EXPECT_FALSE(IsListening());
    RunSeconds(2.5f);
    EXPECT_EQ(ScreenFaderUtil::OverlayColor().A, 0);
    EXPECT_TRUE(IsListening());
}

TEST_F(Title, APlatformMayReadThePlayersFilesOnlyAfterThePress) {
    struct Platform : DesktopPlatformUtil {
        bool LoadPlayerSettingsAndProgressionImmediately() const override { return false; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Platform>());
    Launch();
    ReachTitle();
    EXPECT_FALSE(ProgressionManager::Instance().Initialized());
    Click();
    Reach(State::Unlock);
    EXPECT_TRUE(ProgressionManager::Instance().Initialized());
}

TEST_F(Title, TwentyReturnsLeaveNothingBehind) {
    Launch();
    ReachTitle();
    BeAReturningPlayer();
    ProgressionManager::Instance().RecordUnlockedBombClass("1");
    std::vector<std::size_t> counts;
    for (int visit = 0; visit < 20; ++visit) {
        Click();
        Reach(State::Setup);
        Scene().FadeOutAndReturnToEngagementScreen({});
        ReachTitle();
        counts.push_back(World::FindComponents<engine::Component>(engine::Search::WithInactive).size());
    }
    EXPECT_THAT(counts, testing::Each(counts.front()));
}

TEST_F(Title, PausingAndClosingItSaveWhatCouldNotBeSavedBefore) {
    const std::filesystem::path& folder = engine::Application::PersistentDataPath;
    const int otherGame = open(folder.c_str(), O_RDONLY);
    ASSERT_EQ(flock(otherGame, LOCK_EX), 0);
    FileUtilityHelper::LockDataFolder();
    Launch();
    ReachTitle();
    BeAReturningPlayer();
    Click();
    Reach(State::Setup);
    ProgressionManager::Instance().RecordBeatMission("firsttime");
    Scene().FadeOutAndReturnToEngagementScreen({});
    ReachTitle();

    const auto saved = [&] { return engine::ReadFile(folder / "progression.xml").value_or(""); };
    engine::Application::OnPause(true);
    EXPECT_EQ(saved(), "");
    close(otherGame);
    engine::Application::OnPause(true);
    EXPECT_THAT(saved(), testing::HasSubstr("firsttime"));
    ProgressionManager::Instance().RecordBeatMission("onestepup");
    engine::Application::OnQuitting();
    EXPECT_THAT(saved(), testing::HasSubstr("onestepup"));
}

TEST_F(Title, TheShortCutLeadsIntoOneRoundAndMarksNothingAsSeen) {
    ShortCut::ChooseRound = [] { GameplayState::ChooseMission("firsttime", 1); };
    Launch();
    ASSERT_TRUE(RunUntil([] { return SceneManager::Instance && Scene().CurrentState() == State::Gameplay; }, 0.5f));
    const auto* music = MusicManager::Instance->GameplayMusicController->GetComponent<engine::PlaylistController>();
    EXPECT_LT(music->Volume(), 0.01f);  // it rises from silence, though no screen before it has faded
    Scene().ReturnToSetupState();
    Reach(State::Unlock);
}

TEST_F(Title, WithoutASavedLanguageTheFirstEditionMeansEnglishAndElseTheSystemDecides) {
    AddResource("languages/languages.json",
                R"([{"Name": "English", "Code": "en"}, {"Name": "Portuguese", "Code": "pt-BR"}])");
    setenv("LC_ALL", "pt_PT.UTF-8", /*overwrite=*/1);
    engine::Component& runner = *Make(R"({"components": [{"type": "VRToggle"}]})").GetComponent<engine::Component>();
    runner.StartTask(LoadingManager::DoLoadPlayerSettingsAndProgression());
    EXPECT_EQ(engine::Localizer::CurrentLanguage().Code, "pt-BR");

    ProgressionManager::Instance().RecordUnlockedBombClass("1");
    ProgressionManager::Instance().ClearCurrentUser();
    runner.StartTask(LoadingManager::DoLoadPlayerSettingsAndProgression());
    EXPECT_EQ(engine::Localizer::CurrentLanguage().Code, "en");
    EXPECT_EQ(PlayerSettingsManager::Instance().PlayerSettings().LanguageCode, "en");
}

TEST_F(Title, TheTerminalLeadsToTheManualOfTheLanguageThatTheGameSpeaks) {
    const std::filesystem::path root = Folder / "Über uns (#1), 100%";
    for (const char* language : {"en", "de"})
        engine::WriteFile(root / "Codexa" / language / "web/index.html", "the manual");
    engine::Resources::AddRoot(root);
    ManualSharingUtil::HasTerminal = true;
    testing::internal::CaptureStdout();
    Launch();
    for (const char* next : {"en", "de", "en"}) {
        ReachTitle();
        BeAReturningPlayer();
        Click();
        Reach(State::Setup);
        Scene().FadeOutAndReturnToEngagementScreen([next] { Localization::ChangeLanguageByLanguageCode(next, true); });
    }
    ReachTitle();

    const std::string english = "Experts need manual version 1.", german = "Experten brauchen Handbuchversion 1-de.";
    std::string lines;
    for (const auto& [line, language] : {std::pair(english, "en"), {german, "de"}, {english, "en"}})
        lines += fmt::format("{}\n    file://{}/%C3%9Cber%20uns%20%28%231%29%2C%20100%25/Codexa/{}/web/index.html\n",
                             line, Folder.string(), language);
    EXPECT_EQ(testing::internal::GetCapturedStdout(), lines);
}

TEST_F(Title, AGameThatCannotBeLoadedSaysWhyAndEndsAtAPress) {
    AddResource("templates/screens/SignButton.json", "torn");
    FailureMessage::HasReader = true;
    Launch();
    const auto shown = [] { return World::FindComponent<FailureMessage>(); };
    ASSERT_TRUE(RunUntil(shown, 30));
    EXPECT_THAT(shown()->Message->GetComponent<engine::Label>()->Content, testing::HasSubstr("SignButton.json"));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("SignButton.json")));
    RunFrames();
    EXPECT_FALSE(engine::Application::IsQuitting());
    Click();
    EXPECT_TRUE(engine::Application::IsQuitting());
    EXPECT_EQ(engine::Application::ExitCode(), 1);
}

TEST_F(Title, TheOverlaysImagesAreActiveOnlyWhileTheyShow) {
    engine::GameObject& object =
        Make(R"({"components": [{"type": "LoadingOverlayImage"}], "children": [{"image": {}}]})");
    const auto& image = *object.GetComponentInChildren<engine::Image>();
    object.GetComponent<LoadingOverlayImage>()->FadeOut();
    RunSeconds(0.3f);
    EXPECT_FALSE(image.Owner().IsActiveSelf());
    object.GetComponent<LoadingOverlayImage>()->FadeIn();
    RunSeconds(0.3f);
    EXPECT_TRUE(image.Owner().IsActiveSelf());
    EXPECT_EQ(image.Colour.A, 0.5f);
}

}  // namespace title_test
