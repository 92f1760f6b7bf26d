#include "engine/time/Tween.h"

#include "support/GameTest.h"

using namespace engine;

class TweenTest : public GameTest {
protected:
    Tween Start(float seconds) {
        return Tween::Value(object, 0.1f, 0.7f, seconds, [this](float step) { value = step; }).Then([this] { ++ends; });
    }

    GameObject& object = GameObject::Create("Thing");
    float value = -1;
    int ends = 0;
};

TEST_F(TweenTest, WaitsForItsDelayAndEndsOnExactlyItsValueAlsoWhileInactive) {
    const Tween tween = Start(1).After(0.51f).Eased(Ease::InQuad);
    object.SetActive(false);
    RunFrames(30);
    EXPECT_EQ(value, -1);
    RunFrames(30);
    EXPECT_NEAR(value, 0.1f + 0.6f * 0.49f * 0.49f, 1e-4);
    RunFrames(60);
    EXPECT_EQ(value, 0.7f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(tween.IsRunning());
}

TEST_F(TweenTest, PausesResumesAndIsCancelledByObject) {
    const Tween other = Tween::MoveLocal(GameObject::Create("Other"), UP, 10);
    Start(1);
    Tween::PauseAll(object);
    RunSeconds(2);
    EXPECT_EQ(value, -1);
    Tween::ResumeAll(object);
    RunFrames(30);
    Tween::CancelAll(object);
    RunSeconds(2);
    EXPECT_NEAR(value, 0.4f, 1e-4);
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(other.IsRunning());
}

TEST_F(TweenTest, NeverCompletesWhenItsLastStepDestroysTheObject) {
    Tween::Value(object, 0, 1, 0, [this](float) { Destroy(&object); }).Then([this] { ++ends; });
    Start(0);
    RunFrames(2);
    EXPECT_EQ(ends, 0);
    EXPECT_EQ(value, -1);
}

TEST_F(TweenTest, AChainedMoveGoesOnFromWhereTheFirstEnded) {
    Tween::MoveLocal(object, UP, 0.5f).Then([this] { Tween::MoveLocal(object, UP + RIGHT, 1); });
    RunFrames(60);
    EXPECT_LT(glm::distance(object.LocalPosition(), Vec3(0.5f, 1, 0)), 1e-4);
}

TEST_F(TweenTest, PingPongComesBack) {
    Start(1).PingPong(2);
    RunFrames(105);
    EXPECT_NEAR(value, 0.25f, 1e-4);
    RunFrames(135);
    EXPECT_EQ(value, 0.1f);
    EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, AFailingStepIsReportedOnce) {
    Tween::Value(object, 0, 1, 1, [](float) { throw std::runtime_error("broken"); });
    RunFrames(3);
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST(EaseTest, EveryCurveIsUnbrokenAndReachesOne) {
    for (Ease ease : ValuesOf<Ease>()) {
        float highest = 0;
        for (int i = 1; i <= 10000; ++i) {
            ASSERT_NEAR(Evaluate(ease, i / 10000.0f), Evaluate(ease, (i - 1) / 10000.0f), 0.02) << NameOf(ease) << i;
            highest = std::max(highest, Evaluate(ease, i / 10000.0f));
        }
        EXPECT_GT(highest, 0.99f) << NameOf(ease);
    }
    EXPECT_FLOAT_EQ(Evaluate(Ease::OutQuint, 0.5f), 31.0f / 32);
    EXPECT_FLOAT_EQ(Evaluate(Ease::InOutCubic, 0.25f), 1.0f / 16);
    EXPECT_FLOAT_EQ(Evaluate(Ease::OutBounce, 0.5f), 0.765625f);
}
