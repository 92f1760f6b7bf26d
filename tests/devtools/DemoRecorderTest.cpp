/*
 * Takes the path of a head through demo.xml in both directions, as a recording and as a playback.
 * The recording test feeds a simulated headset, leaves the scene and reads the saved project back.
 * The playback tests store a made-up path before they open the scene, and then compare the main
 * camera with it as the manager's tick advances to the last index.
 */
#include "devtools/recorder/DemoRecorderManager.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/render/Camera.h"
#include "input/PlayerController.h"
#include "support/DevSceneTest.h"

namespace {

using namespace engine;
using namespace game;

class DemoRecorderTest : public DevSceneTest {
protected:
    static DemoRecorderManager& Manager() { return *World::FindComponent<DemoRecorderManager>(); }
    // Looked up anew at each call, so it follows the main camera when playback puts in its own and
    // when the player's comes back.
    static GameObject& Eyes() { return Camera::Main()->Owner(); }

    /// Of the first mission from the seed 5, at 50 ticks a second.
    static void Store(std::vector<TransformTick> ticks) {
        DemoProject{.File = "demo.xml",
                    .Mission = "firsttime",
                    .Seed = 5,
                    .Data = {{.Ticks = std::move(ticks)}},
                    .SecondsPerTick = 0.02f}
            .Save();
    }
    /// A head that rests for ten seconds, and then jumps aside and turns.
    static std::vector<TransformTick> Jump(float metres) {
        // Indices 0 to 499 rest, which at 0.02 s a tick is ten seconds. The jump is index 500, the
        // last one, so waiting for tick 500 means waiting for the end of the path.
        std::vector<TransformTick> ticks(500, {UP});
        ticks.push_back({UP + RIGHT * metres, Euler(0, 90, 0)});
        return ticks;
    }
};

TEST_F(DemoRecorderTest, AHeadIsRecordedAtEveryPhysicsStepAndSavedWhenTheSceneIsLeft) {
    Open("record", "quest");
    EXPECT_EQ(Bomb().Seed, 7);
    // Recording has begun by the time the scene is open, so the ticks are counted from here.
    const auto ticksBefore = World::FindComponent<DemoRecorder>()->Data.Ticks.size();
    const TrackedPose pose{{0.1f, 1.3f, 0.2f}, Euler(10, 20, 0)};
    SimulatedHeadset::Current()->FeedHead(pose);
    RunSeconds(1);
    EXPECT_NEAR(World::FindComponent<DemoRecorder>()->Data.Ticks.size() - ticksBefore, 1 / Time::PhysicsStep, 1.01);
    const float step = Time::PhysicsStep;
    Scene().ReturnToSetupState();
    ReachSetup();
    EXPECT_EQ(World::FindComponent<DemoRecorder>(), nullptr);

    DemoProject project{.File = "demo.xml"};
    project.Load();
    EXPECT_EQ(project.Seed, 7);
    EXPECT_EQ(project.SecondsPerTick, step);
    // Ten ticks on, the fed pose has surely reached the recorder, while the first ones may still
    // hold the old pose.
    const TransformTick& tick = project.Data.at(0).Ticks.at(ticksBefore + 10);
    EXPECT_LT(glm::distance(tick.Position, pose.Position), 1e-4f);
    EXPECT_LT(Angle(tick.Rotation, pose.Rotation), 0.1f);
}

TEST_F(DemoRecorderTest, NothingIsRecordedOverARecording) {
    Store(Jump(1));
    Open("record", "quest");
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("Project contains recorded data!")));
    Manager().SaveRecording();
    DemoProject project{.File = "demo.xml"};
    project.Load();
    // The 500 resting ticks and the jump: neither the open scene nor the explicit save has added
    // to them or replaced them.
    EXPECT_EQ(project.GetNumTicks(), 501);
}

class DemoPlaybackTest : public DemoRecorderTest, public testing::WithParamInterface<std::string> {};

TEST_P(DemoPlaybackTest, TheEyesFollowThePathHoldItsEndAndAreGivenBack) {
    Store(Jump(1));
    Open("playback", GetParam());
    EXPECT_EQ(Bomb().Seed, 5);
    EXPECT_EQ(Eyes().Name, "DemoCamera");
    EXPECT_LT(glm::distance(Eyes().Position(), UP), 1e-4f);
    ASSERT_TRUE(RunUntil([] { return Manager().CurrentTick() == 500; }));
    EXPECT_LT(glm::distance(Eyes().Position(), UP + RIGHT), 1e-4f);
    RunSeconds(1);
    EXPECT_EQ(Manager().CurrentTick(), 500);
    // The stored turn of 90 degrees about the vertical axis points the view to the right.
    EXPECT_LT(Angle(Eyes().Forward(), RIGHT), 0.1f);

    Scene().ReturnToSetupState();
    ReachSetup();
    EXPECT_EQ(Camera::Main(), &PlayerController::Current()->GetMainCamera());
    // The view looks straight ahead again, so the turn at the path's end has not stayed with the
    // player.
    EXPECT_NEAR(Eyes().Forward().x, 0, 0.01f);
}

INSTANTIATE_TEST_SUITE_P(, DemoPlaybackTest, testing::Values("desktop", "oculus"),
                         [](const auto& device) { return device.param; });

TEST_F(DemoRecorderTest, SmoothingEasesIntoAJumpWithoutOvershooting) {
    Store(Jump(1));
    Open("playback");
    Manager().ToggleSmoothing();
    ASSERT_TRUE(RunUntil([] { return Manager().CurrentTick() == 500; }));
    RunFrames(17);  // with that frame, the smoothing time of 0.3 s
    // A critically damped spring leaves (1 + 2) * exp(-2) of the way after its smoothing time, so
    // the eyes stand at about 0.594 m of 1 m.
    EXPECT_NEAR(Eyes().Position().x, 1 - 3 * std::exp(-2.0f), 0.001f);
    // The turn closes 3/60 of the remaining angle in a frame. After 18 frames 0.95^18, or about
    // 0.397, is left, which makes about 54.2 of 90 degrees.
    EXPECT_NEAR(EulerAngles(Eyes().Rotation()).y, 90 * (1 - std::pow(1 - 3 / 60.0f, 18)), 0.1f);
    // Running out of time is the wanted result here: in three more seconds the eyes never pass the
    // target.
    EXPECT_FALSE(RunUntil([] { return Eyes().Position().x > 1.0001f; }, 3));
    EXPECT_NEAR(Eyes().Position().x, 1, 0.001f);
}

TEST_F(DemoRecorderTest, SmoothingCoversTenMetresASecondAtMost) {
    Store(Jump(100));
    Open("playback");
    Manager().ToggleSmoothing();
    ASSERT_TRUE(RunUntil([] { return Manager().CurrentTick() == 500; }));
    // The first second is for gathering speed. At ten metres a second the 100 m last at least ten
    // seconds, so the second one is measured well before the eyes slow down.
    RunSeconds(1);
    const float before = Eyes().Position().x;
    RunSeconds(1);
    EXPECT_THAT(Eyes().Position().x - before, testing::AllOf(testing::Gt(9), testing::Le(10)));
}

}  // namespace
