#include "modules/knob/NeedyKnobComponent.h"

#include "core/Constants.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/assets/Material.h"
#include "engine/ui/Button.h"
#include "input/FourWayDirectionHUD.h"
#include "modules/knob/NeedyKnobLED.h"
#include "modules/knob/NeedyKnobTouchUI.h"
#include "modules/knob/PointingKnob.h"
#include "modules/knob/Rotater.h"
#include "rules/RuleManager.h"
#include "support/BombTest.h"
#include "support/TestControls.h"

namespace game {
namespace {

using State = NeedyComponent::NeedyStateEnum;

struct KnobTest : BombTest {
    NeedyKnobComponent& Needy() const { return Module<NeedyKnobComponent>(); }
    PointingKnob& Knob() const { return *Needy().PointingKnob; }

    /// Its first draws are those of this seed.
    void Wake(int seed = 1) {
        Setting.TimeBeforeNeedyActivation = 1;
        Build({ComponentTypeEnum::NeedyKnob, ComponentTypeEnum::Maze});
        engine::Random::Logic().Seed(seed);
        ASSERT_TRUE(RunUntil([&] { return Needy().State() == State::Running; }));
    }

    LEDConfiguration Lamps() const {
        LEDConfiguration lit;
        for (std::size_t i = 0; i < lit.size(); ++i) lit[i] = Needy().LEDs[i]->PassLED->IsActiveSelf();
        return lit;
    }

    /// As the player sees it: degrees clockwise from the top of the module.
    float Bearing(engine::Vec3 way) const {
        return glm::degrees(
            std::atan2(glm::dot(way, Needy().Owner().Right()), glm::dot(way, Needy().Owner().Forward())));
    }
};

TEST_F(KnobTest, OnlyTheManualsDirectionAsSeenFromTheLabelPasses) {
    for (int seed = 0; seed < 16; ++seed) {
        SCOPED_TRACE(seed);
        ManualSeed = 1 + seed / 8;
        Wake(seed);
        engine::Random random(seed);
        const auto dial = static_cast<Direction>(random.Range(0, 5));
        const int pattern = random.Range(0, 8);
        EXPECT_EQ(engine::Random::Logic().Draws(), 2);
        EXPECT_EQ(Lamps(), RuleManager::Instance().NeedyKnobRuleSet()->LEDConfigurations[pattern]);

        const int turns = seed % 4;
        for (int turn = 0; turn < turns; ++turn) Press(Knob().Owner());
        RunSeconds(39.9f);
        EXPECT_EQ(Passes + Strikes, 0);
        const float label =
            Bearing(Needy().RotationBacking->Owner().Find("UpText")->Position() - Knob().Owner().Position());
        EXPECT_NEAR(engine::DeltaAngle(label, Constants::EulerAngleFromRotation(dial)), 0, 0.1f);
        EXPECT_NEAR(engine::DeltaAngle(label + 90 * turns, Bearing(Knob().Owner().Forward())), 0, 0.1f);

        RunSeconds(0.2f);
        const bool isRight = 90 * turns == Constants::EulerAngleFromRotation(static_cast<Direction>(pattern / 2));
        EXPECT_EQ(Passes, isRight);
        EXPECT_EQ(Strikes, !isRight);
        EXPECT_EQ(Needy().State(), State::Cooldown);
        EXPECT_EQ(Lamps(), LEDConfiguration{});
    }
}

TEST_F(KnobTest, LampsStandWhereTheManualDrawsThemAndBlinkFromTheDisplayedFive) {
    Wake();
    std::vector<engine::Vec3> places;
    for (const auto& lamp : Needy().LEDs) places.push_back(lamp->PassLED->LocalPosition());
    EXPECT_TRUE(std::ranges::is_sorted(places, {}, [](engine::Vec3 at) { return std::pair(-at.z, at.x); }));

    const LEDConfiguration pattern = Lamps();
    ASSERT_TRUE(RunUntil([&] { return Lamps() != pattern; }));
    EXPECT_NEAR(Needy().TimeRemaining(), 5.25f, 0.1f);
    EXPECT_EQ(Lamps(), LEDConfiguration{});
    ASSERT_TRUE(RunUntil([&] { return Lamps() == pattern; }, 0.3f));

    Needy().TurnOff(true);
    EXPECT_FALSE(RunUntil([&] { return Lamps() != LEDConfiguration{}; }, 2));
}

TEST_F(KnobTest, UnderTouchOnlyTheArrowsTurnIt) {
    MakeTestInput(ControlType::Touch);
    Wake();
    Press(Knob().Owner());
    EXPECT_EQ(Knob().CurrentRotation(), Direction::Up);

    auto& arrows = *Needy().GetComponentInChildren<NeedyKnobTouchUI>(engine::Search::WithInactive);
    arrows.FadeIn();
    RunSeconds(0.3f);
    arrows.LeftArrow->Click();
    EXPECT_EQ(Knob().CurrentRotation(), Direction::Left);
    arrows.RightArrow->Click();
    arrows.RightArrow->Click();
    EXPECT_EQ(Knob().CurrentRotation(), Direction::Right);
}

TEST_F(KnobTest, TrackingThePointerItReadsAsTheNearestDirection) {
    Build({ComponentTypeEnum::NeedyKnob, ComponentTypeEnum::Maze});
    const engine::GameObject& center = *Knob().InteractionCenterPoint;
    auto& camera = engine::GameObject::Create("Camera").AddComponent<engine::Camera>();
    camera.Owner().SetPosition(center.TransformPoint({0, 0.3f, 0}));
    camera.Owner().SetRotation(engine::LookRotation(-center.Up(), center.Forward()));
    Knob().trackMouse = true;

    using enum Direction;
    for (const auto& [angle, direction] : {std::pair{43, Up}, {47, Right}, {200, Down}, {280, Left}, {350, Up}}) {
        const engine::Vec3 point = center.TransformPoint(engine::Euler(0, angle, 0) * engine::Vec3(0, 0, 0.1f));
        engine::Input::FeedPointer(camera.WorldToScreenPoint(point));
        RunFrames();
        EXPECT_EQ(Knob().CurrentRotation(), direction) << angle;
    }
}

TEST_F(KnobTest, TheArrowBeforeItsNoseLightsUp) {
    Build({ComponentTypeEnum::NeedyKnob, ComponentTypeEnum::Maze});
    Knob().RotateRight();
    RunSeconds(0.5f);
    const FourWayDirectionHUD& hud = *Knob().HUD;
    EXPECT_EQ(hud.RightIndicator->OwnMaterial().Colour.A, hud.FullAlpha);
    EXPECT_EQ(hud.UpIndicator->OwnMaterial().Colour.A, 0);
    EXPECT_GT(glm::dot(hud.RightIndicator->Owner().Forward(), Knob().Owner().Forward()), 0.99f);
}

}  // namespace
}  // namespace game
