#include "core/interaction/FloatingHoldable.h"
#include "engine/Application.h"
#include "engine/audio/Audio.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/headset/TrackingSpace.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Graphics.h"
#include "engine/render/Screen.h"
#include "flow/props/ElevatorSwitch.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/SetupState.h"
#include "input/AbstractVRDevice.h"
#include "input/PlayerController.h"
#include "menus/dossier/MainMenu.h"
#include "menus/tournaments/TournamentWhiteboard.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Platforms.h"
#include "support/RoundTest.h"
#include "support/Tournaments.h"

using namespace game;
using engine::ControllerButton;
using engine::Side;
using engine::SimulatedHeadset;
using engine::Vec3;

namespace {

class WornHeadset : public RoundTest {
protected:
    SimulatedHeadset& PutOn(const std::string& device) {
        AbstractPlatformUtil::SetInstance(Platforms::Create(device));
        ReachSetup();
        return *SimulatedHeadset::Current();
    }
    static engine::GameObject& Head() { return PlayerController::Current()->GetActiveCenterTransform(); }
};

struct RigCase {
    const char* Device;
    float EyesBehind;
    bool Leans, Recenters;
};

class EachRig : public WornHeadset, public testing::WithParamInterface<RigCase> {};

TEST_P(EachRig, SeatsThePlayerFollowsTheHeadAndRecentres) {
    const RigCase& rig = GetParam();
    SimulatedHeadset& headset = PutOn(rig.Device);
    const Vec3 seat = PlayerController::Current()->Owner().Position() + Vec3(0, 1.265f, -rig.EyesBehind);
    EXPECT_LT(glm::distance(Head().Position(), seat), 1e-4f);

    const Vec3 leant = seat + Vec3(0.3f, 0, 0.1f);
    headset.FeedHead({leant, engine::Euler(20, 70, 0)});
    RunFrames();
    EXPECT_LT(glm::distance(Head().Position(), rig.Leans ? leant : seat), 1e-4f);
    EXPECT_LT(engine::Angle(Head().Rotation(), engine::Euler(20, 70, 0)), 0.1f);

    AbstractVRDevice::Instance().RecenterGameCamera();
    RunFrames();
    EXPECT_LT(engine::Angle(Head().Rotation(), engine::Euler(20, rig.Recenters ? 0 : 70, 0)), 0.1f);

    headset.FeedRecentering();
    RunFrames();
    EXPECT_LT(glm::distance(Head().Position(), seat), 1e-4f);
    EXPECT_LT(engine::Angle(Head().Rotation(), engine::Euler(20, 0, 0)), 0.1f);
}

INSTANTIATE_TEST_SUITE_P(, EachRig,
                         testing::Values(RigCase{"gearvr", 0.088f, false, false}, RigCase{"daydream", 0, false, false},
                                         RigCase{"quest", 0, true, false}, RigCase{"oculus", 0, true, true},
                                         RigCase{"steamvr", 0, true, true}),
                         [](const auto& info) { return info.param.Device; });

TEST_F(WornHeadset, AHandTellsItsMotionAndItsButtonsAndHoldsOnWithoutTheFocus) {
    SimulatedHeadset& headset = PutOn("oculus");
    const engine::Controller& hand = headset.Hand(Side::Left);
    std::vector<bool> pauses;
    engine::Application::OnPause.Add(this, [&](bool paused) { pauses.push_back(paused); });

    const Vec3 place = headset.FedHandInWorld(Side::Left).Position + engine::UP / 60.0f;
    headset.FeedHand(Side::Left, {place, engine::Euler(0, glm::degrees(0.1f), 0)});
    headset.FedHand(Side::Left).Trigger = 0.8f;
    RunFrames();
    EXPECT_LT(glm::distance(engine::TrackingSpace::Current()->LeftHand->Position(), place), 1e-4f);
    EXPECT_LT(glm::distance(hand.Velocity, engine::UP), 1e-2f);
    EXPECT_LT(glm::distance(hand.AngularVelocity, 6.0f * engine::UP), 1e-2f);
    EXPECT_TRUE(hand.WentDown(ControllerButton::Trigger));

    headset.FeedFocus(false);
    RunFrames();
    EXPECT_TRUE(!hand.IsConnected && hand.IsHeld(ControllerButton::Trigger));
    headset.FedHand(Side::Left).Trigger = 0;
    headset.FeedFocus(true);
    RunFrames();
    EXPECT_TRUE(hand.WentUp(ControllerButton::Trigger));
    EXPECT_THAT(pauses, testing::ElementsAre(true, false));
    engine::Application::OnPause.Remove(this);
}

TEST_F(WornHeadset, TheConsolesRigSitsAtTheHeightOfTheEyesOutsideMenus) {
    PutOn("go");
    PlayerController& player = *PlayerController::Current();
    player.SetCameraRig(engine::Instantiate(
        *engine::Templates::Get("input/rigs/QvMorpheusCameraRig").GetComponent<AbstractCameraRig>()));
    for (const bool isMenu : {true, false}) {
        player.SetPosition(Vec3(0), isMenu);
        EXPECT_NEAR(Head().Position().y, isMenu ? 0 : 1.265f, 1e-4f);
    }
}

TEST_F(WornHeadset, TwoEyesCostTwoPicturesAndOneSetOfShadowsThatNoTurnOfTheHeadRedraws) {
    SimulatedHeadset& headset = PutOn("oculus");
    StartRound({ComponentTypeEnum::Wires});
    engine::Screen::SetSize(64, 64);
    engine::Quality::Level = engine::QualityLevel::Low;
    engine::Time::Scale = 0;
    headset.EyeScale = 0.06f;
    headset.DrawsEyes = headset.ShowsMonitor = headset.IsMirrored = true;
    engine::Graphics::OpenOffScreen();
    const auto callsLooking = [&](float yaw) {
        headset.FeedHead({Head().Position(), engine::Euler(20, yaw, 0)});
        RunFrames();
        return engine::Graphics::Statistics().DrawCalls;
    };
    RunFrames(2);
    const int atRest = callsLooking(0);
    callsLooking(40);
    EXPECT_EQ(callsLooking(0), atRest);
    Bomb().Owner().SetPosition(Bomb().Owner().Position() + engine::UP * 0.001f);
    EXPECT_EQ(callsLooking(0), atRest + 2) << "each of the two shadow maps once";
}

TEST_F(WornHeadset, UnderHandsThingsLieStillAndAThrownBombThudsAndComesBack) {
    PutOn("quest");
    const auto expectAllInPlace = [] {
        RunSeconds(2);
        for (const FloatingHoldable* thing : engine::World::FindComponents<FloatingHoldable>())
            EXPECT_LT(glm::distance(thing->Owner().Position(), thing->OrigPosition), 0.02f) << thing->Name();
    };
    expectAllInPlace();
    for (const bool isInLift : {false, true}) {
        if (isInLift)
            GameplayState::GameplayRoomTemplateOverride = &engine::Templates::Get(ElevatorSwitch::ELEVATOR_ROOM);
        StartRound({ComponentTypeEnum::Wires});
        expectAllInPlace();

        Bomb().GetComponent<engine::Rigidbody>()->SetVelocity({9, 3, -4});
        EXPECT_TRUE(RunUntil([] { return engine::Audio::CountVoices("putdownbomb") > 0; }, 1));
        RunSeconds(2);
        EXPECT_THAT(Bomb().Owner().Position().y, testing::AllOf(testing::Gt(0), testing::Lt(0.5f)));
        RunSeconds(5);
        expectAllInPlace();
        Scene().ReturnToSetupState();
    }
}

TEST_F(WornHeadset, TheWhiteboardPushesNothingAsideAndStopsWhatIsThrownAtIt) {
    HoldTournament();
    PutOn("quest");
    RunSeconds(2);
    for (const FloatingHoldable* thing : engine::World::FindComponents<FloatingHoldable>())
        EXPECT_LT(glm::distance(thing->Owner().Position(), thing->OrigPosition), 0.02f) << thing->Name();

    const engine::Vec3 board = Scene().SetupState->Room->TournamentWhiteboard->Owner().Position();
    engine::GameObject& dossier = Scene().CurrentRoom()->MainMenu->Owner();
    dossier.SetPosition(board + engine::Vec3(0, 1.35f, -0.4f));
    dossier.GetComponent<engine::Rigidbody>()->SetVelocity({0, 0, 3});
    RunSeconds(0.3f);
    EXPECT_LT(dossier.Position().z, board.z);
}

}  // namespace
