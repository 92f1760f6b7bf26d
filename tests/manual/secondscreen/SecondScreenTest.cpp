#include "core/interaction/SelectableManager.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/input/Input.h"
#include "engine/localization/Localizer.h"
#include "engine/text/Text.h"
#include "engine/ui/Label.h"
#include "flow/rooms/GameplayRoom.h"
#include "input/QvInputManager.h"
#include "manual/secondscreen/MirroredDisplayOverlay.h"
#include "manual/secondscreen/SecondScreenInteractiveManual.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/web/FilePlaceNotice.h"
#include "manual/web/ManualSharingUtil.h"
#include "menus/tournaments/MirrorOverlayScoreboard.h"
#include "menus/widgets/PulseChildOpacity.h"
#include "platform/DesktopVRPlatformUtil.h"
#include "platform/Platforms.h"
#include "progress/DemoManager.h"
#include "progress/PlayerSettingsManager.h"
#include "support/RoundTest.h"
#include "support/Tournaments.h"

using namespace game;

namespace {

class SecondScreen : public RoundTest {
protected:
    using Mode = SecondScreenModeEnum;
    using ManualState = SecondScreenInteractiveManual::StateEnum;

    /// For a headset whose defuser has no tracked hands.
    struct PlayedWithPad : DesktopVRPlatformUtil {
        ControlType DefaultControlType() const override { return ControlType::Gamepad; }
    };

    void WatchMonitor(const char* device, bool isPlayedWithPad = false) {
        AbstractPlatformUtil::SetInstance(Platforms::Create(device));
        if (isPlayedWithPad) AbstractPlatformUtil::SetInstance(std::make_unique<PlayedWithPad>());
        engine::SimulatedHeadset::Current()->ShowsMonitor = true;
        ReachSetup();
        RunSeconds(1);
    }
    static SecondScreenManager& Manager() { return *SecondScreenManager::Instance; }
    static SecondScreenInteractiveManual& Manual() { return *Manager().InteractiveManualSecondScreen; }
    static bool IsMirrored() { return engine::Headset::Current()->IsMirrored; }

    static void PressA(engine::InputDevice& pad) {
        for (const bool isDown : {true, false}) {
            pad.FeedButton(engine::PadControl::Action1, isDown);
            RunFrames(3);
        }
    }
};

TEST_F(SecondScreen, AnExpertsPadClaimsTheManualAndReadsItThroughARound) {
    WatchMonitor("oculus");
    EXPECT_FALSE(IsMirrored()) << "the experts must not see the bomb";
    EXPECT_EQ(Manual().CurrentState(), ManualState::WaitingForSecondScreenInput);

    const auto pad = std::make_shared<engine::InputDevice>("Pad");
    engine::Gamepads::Attach(pad);
    PressA(*pad);
    EXPECT_THAT(QvInputManager::CurrentSecondScreenDevices, testing::ElementsAre(pad));
    EXPECT_EQ(Manual().InteractiveManual->CurrentView(), InteractiveManual::ViewEnum::GridView);

    StartRound({ComponentTypeEnum::Wires});
    PressA(*pad);
    EXPECT_EQ(Manual().InteractiveManual->CurrentView(), InteractiveManual::ViewEnum::LargePages);

    Manager().OnRestartDemo();
    EXPECT_FALSE(Manual().InteractiveManual->Owner().IsActiveSelf());
    for (const bool isDown : {true, false}) engine::Input::FeedKey(engine::Key::Return, isDown);
    RunFrames(3);
    EXPECT_EQ(Manual().CurrentState(), ManualState::SecondScreenInputAcquired);
    EXPECT_EQ(Manual().InteractiveManual->CurrentView(), InteractiveManual::ViewEnum::GridView);
}

TEST_F(SecondScreen, EnterOpensTheManualWithTheKeyboardsWords) {
    WatchMonitor("oculus");
    for (const bool isDown : {true, false}) engine::Input::FeedKey(engine::Key::Return, isDown);
    RunFrames(5);
    EXPECT_EQ(Manual().InteractiveManual->DeviceInUse(), ManualDevice::Keyboard);
}

TEST_F(SecondScreen, WhereTheManualIsNotPrintedEnterTellsThePlaceOfItsWebPageAgainAndAgain) {
    WatchMonitor("oculus");
    AddResource(ManualSharingUtil::GetWebPageFilepath(), "");
    engine::Localizer::Sources().front()->Terms.erase("Manual/texture_page1");
    for (int press = 0; press < 2; ++press) {
        for (const bool isDown : {true, false}) engine::Input::FeedKey(engine::Key::Return, isDown);
        RunFrames(3);
        const auto* notice = engine::World::FindComponent<FilePlaceNotice>();
        ASSERT_TRUE(notice);
        engine::Destroy(&notice->Owner());
    }
    EXPECT_FALSE(Manual().InteractiveManual->Owner().IsActiveSelf());
}

TEST_F(SecondScreen, TheExpertsEscapeAndPadLeaveTheDefuserAlone) {
    WatchMonitor("oculus");
    ASSERT_TRUE(QvInputManager::IsMotionControlMode());
    const auto pad = std::make_shared<engine::InputDevice>("Pad");
    engine::Gamepads::Attach(pad);
    PressA(*pad);
    EXPECT_NE(QvInputManager::CurrentDevice, pad) << "its B would close the defuser's screens";

    StartRound({ComponentTypeEnum::Wires});
    for (const bool isDown : {true, false}) {
        engine::Input::FeedKey(engine::Key::Escape, isDown);
        RunFrames();
    }
    EXPECT_FALSE(QvInputManager::Instance->SelectableManager->GetCurrentFloatingHoldable());
}

TEST_F(SecondScreen, PadsThatSleepAndComeBackStayTheDefusersAndTheExperts) {
    WatchMonitor("oculus", /*isPlayedWithPad=*/true);
    const auto attach = [](const char* name) {
        const auto pad = std::make_shared<engine::InputDevice>(name);
        engine::Gamepads::Attach(pad);
        return pad;
    };
    const auto defusers = attach("Defuser's");
    QvInputManager::Instance->SetCurrentDevice(defusers);
    RunFrames(2);
    for (const bool isDown : {true, false}) engine::Input::FeedKey(engine::Key::Return, isDown);
    RunFrames(3);
    const auto experts = attach("Expert's");
    PressA(*experts);
    EXPECT_THAT(QvInputManager::CurrentSecondScreenDevices, testing::ElementsAre(experts)) << "though Enter opened it";

    const auto selected = [] { return QvInputManager::Instance->GetCurrentSelectable(); };
    const Selectable* before = selected();
    engine::Gamepads::Detach(defusers);
    for (const auto control : {engine::PadControl::DPadRight, engine::PadControl::Action1}) {
        for (const bool isDown : {true, false}) {
            experts->FeedButton(control, isDown);
            RunFrames(3);
        }
    }
    EXPECT_EQ(selected(), before);
    EXPECT_EQ(QvInputManager::CurrentDevice, engine::Gamepads::NullDevice());

    engine::Gamepads::Detach(experts);
    const auto next = attach("Next");
    next->FeedButton(engine::PadControl::Action3, true);
    RunFrames(3);
    EXPECT_THAT(QvInputManager::CurrentSecondScreenDevices, testing::ElementsAre(engine::Gamepads::NullDevice()))
        << "it may be the defuser's";
    PressA(*next);
    EXPECT_EQ(QvInputManager::CurrentDevice, next);
    EXPECT_EQ(selected(), before) << "that press does nothing else";
    const auto last = attach("Last");
    PressA(*last);
    EXPECT_EQ(QvInputManager::CurrentDevice, next);
    EXPECT_THAT(QvInputManager::CurrentSecondScreenDevices, testing::ElementsAre(last));
}

TEST_F(SecondScreen, TheMirrorWarnsTheExpertsAndShowsTheTimer) {
    WatchMonitor("steamvr");
    Manager().SwitchMode(Mode::MirroredVR);
    const MirroredDisplayOverlay& overlay = *Manager().MirroredDisplayOverlay;
    const MirrorOverlayBombTimer& timer = *overlay.BombTimerOverlay;
    RunFrames(3);
    EXPECT_TRUE(IsMirrored());
    EXPECT_FALSE(timer.ParentGO->IsActiveInHierarchy());

    EnterRound({ComponentTypeEnum::Wires});
    RunSeconds(4);
    EXPECT_TRUE(overlay.SpectatorWarning->Owner().IsActiveInHierarchy());
    RunSeconds(3);
    EXPECT_FALSE(overlay.SpectatorWarning->Owner().IsActiveInHierarchy());

    Bomb().GetTimer()->SetTimeRemaing(42.5f);
    Bomb().GetTimer()->UpdateDisplay();
    RunFrames();
    EXPECT_EQ(timer.Text->Content, "42.50");
    EXPECT_TRUE(timer.ParentGO->IsActiveInHierarchy());
    DemoManager::Instance().Settings.HideTimerInMirrorOverlay = true;
    RunFrames();
    EXPECT_FALSE(timer.ParentGO->IsActiveInHierarchy());
}

TEST_F(SecondScreen, OfTwoBombsTheMirrorShowsTheTimeOfTheOneThatIsLeft) {
    WatchMonitor("steamvr");
    Manager().SwitchMode(Mode::MirroredVR);
    StartRound({ComponentTypeEnum::Wires});
    GeneratorSetting setting = Round().Mission->GeneratorSetting;
    setting.TimeLimit = 600;
    const game::Bomb& second = *Round().SpawnBomb(setting, *Round().Room->BombSpawnPosition, 2);
    const auto expectTimeOf = [](const game::Bomb& bomb) {
        RunFrames(3);
        EXPECT_EQ(Manager().MirroredDisplayOverlay->BombTimerOverlay->Text->Content, bomb.GetTimer()->text->Content);
    };
    expectTimeOf(Bomb());
    Module(ComponentTypeEnum::Wires).HandlePass();
    expectTimeOf(second);
    for (BombComponent* module : second.BombComponents)
        if (module->IsSolvable) module->HandlePass();
    expectTimeOf(second);
    Round().RemoveBomb(Bomb());
    expectTimeOf(second);
    engine::Destroy(&Bomb().Owner());
    expectTimeOf(second);
}

TEST_F(SecondScreen, InATournamentTheMirrorCarriesTheScoreboard) {
    using testing::ElementsAre;
    WatchMonitor("steamvr");
    HoldTournament();
    Manager().SwitchMode(Mode::MirroredVR);
    const auto words = [] {
        RunFrames(3);
        std::vector<std::string> words;
        const auto* board = Manager().GetComponentInChildren<MirrorOverlayScoreboard>();
        for (const engine::Label* label : board->GetComponentsInChildren<engine::Label>())
            words.push_back(label->Content);
        return words;
    };
    EXPECT_THAT(words(), ElementsAre("Team", "R1", "R2", "R3", "Total", "Team A", "-", "-", "-", "0", "Team B", "-",
                                     "-", "-", "0"));
    EXPECT_FALSE(Manager().MirroredDisplayOverlay->BombTimerOverlay->Owner().IsActiveSelf());

    StartRound({ComponentTypeEnum::Wires});
    Bomb().GetTimer()->SetTimeRemaing(83.6f);
    EXPECT_THAT(words(), ElementsAre("Round 1", "Team A", "83"));
    Bomb().GetTimer()->SetTimeRemaing(0.4f);
    EXPECT_THAT(words(), ElementsAre("Round 1", "Team A", "1"));
    Reach(State::PostGame);
    EXPECT_THAT(words(), testing::Contains("X"));

    TournamentManager::Instance().IsActive = false;
    Manager().MirroredDisplayOverlay->EnableTimer();
    Manager().MirroredDisplayOverlay->EnableScoreboard();
    EXPECT_THAT(words(), ElementsAre("Score: 0"));
}

TEST_F(SecondScreen, WordsSendTheExpertsToTheMonitorOnlyWhileTheManualIsThere) {
    WatchMonitor("oculus");
    for (const Mode mode : {Mode::InteractiveManual, Mode::MirroredVR, Mode::StaticLogo}) {
        PlayerSettingsManager::Instance().PlayerSettings().SecondScreenMode = mode;
        const engine::GameObject& line = Make(R"({ "use": "title/Line", "term": "Title/ManualPlaceVR",
            "components": [{ "type": "SecondScreenTerm", "Term": "Headsets/titleManualPlace" }] })");
        RunFrames(2);
        EXPECT_EQ(line.GetComponentInChildren<engine::Text>()->Content == "It is on the monitor.",
                  mode == Mode::InteractiveManual);
    }
}

TEST_F(SecondScreen, TheLogoEndsTheMirrorAndDisabledIsFinal) {
    WatchMonitor("oculus");
    for (const Mode mode : {Mode::MirroredVR, Mode::StaticLogo}) {
        Manager().SwitchMode(mode);
        RunFrames(3);
        EXPECT_EQ(IsMirrored(), mode == Mode::MirroredVR);
        EXPECT_EQ(Manager().StaticLogo->IsActiveInHierarchy(), mode == Mode::StaticLogo);
    }
    EXPECT_TRUE(Manager().StaticLogo->Find("Place")->IsActiveInHierarchy()) << "sends the experts to their manual";
    Manager().SwitchMode(Mode::Disabled);
    Manager().SwitchMode(Mode::StaticLogo);
    EXPECT_FALSE(Manager().StaticLogo->IsActiveInHierarchy());
}

}  // namespace
