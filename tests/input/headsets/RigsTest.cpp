#include "engine/Application.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/headset/TrackingSpace.h"
#include "input/AbstractVRDevice.h"
#include "input/PlayerController.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Platforms.h"
#include "support/RoundTest.h"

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

TEST_F(WornHeadset, AHandTellsItsMotionAndItsButtonsUntilTheFocusIsLost) {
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
    EXPECT_TRUE(hand.WentUp(ControllerButton::Trigger));
    headset.FeedFocus(true);
    RunFrames();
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

}  // namespace
