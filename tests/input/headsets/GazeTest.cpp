#include "engine/headset/SimulatedHeadset.h"
#include "engine/headset/TrackingSpace.h"
#include "engine/render/LineRenderer.h"
#include "flow/rooms/Room.h"
#include "flow/states/UnlockState.h"
#include "input/ControlsTest.h"
#include "input/CrosshairOccluder.h"
#include "input/PlayerController.h"
#include "input/gaze/Crosshair.h"
#include "input/gaze/GazeTracker.h"
#include "input/gaze/ThreeDOFControls.h"
#include "input/gaze/TouchpadControls.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuPage.h"
#include "menus/screens/MenuManager.h"
#include "menus/screens/MenuScreen.h"
#include "platform/Platforms.h"
#include "progress/PlayerSettingsManager.h"

using namespace game;
using engine::ControllerButton;
using engine::Side;
using engine::Vec2;
using engine::Vec3;

namespace {

class Gaze : public ControlsTest {
protected:
    static engine::SimulatedHeadset& Worn() { return *engine::SimulatedHeadset::Current(); }
    static QvInputManager& Manager() { return *QvInputManager::Instance; }
    static void Wear(const char* device) { AbstractPlatformUtil::SetInstance(Platforms::Create(device)); }

    static Vec3 MiddleOf(const Selectable* node) {
        return node->Highlight->Owner().TransformPoint(node->Highlight->HitBounds().Center);
    }
    static void Push(engine::ControllerState& device, ControllerButton button, int frames = 1) {
        device.Set(button, true);
        RunFrames(frames);
        device.Set(button, false);
        RunFrames();
    }
    static void Swipe(engine::ControllerState& device, Vec2 way) {
        device.Set(ControllerButton::PadTouch, true);
        device.Pad = Vec2(0);
        RunFrames();
        device.Pad = way;
        Push(device, ControllerButton::PadTouch);
        device.Pad = Vec2(0);
    }
    static void LookAndTap(const Selectable* node) {
        Worn().LookAt(MiddleOf(node));
        RunFrames();
        Push(Worn().FedTouchpad(), ControllerButton::PadTouch);
        Settle();
    }
    static void Turn(Vec2 way) {
        Swipe(Worn().FedTouchpad(), way);
        RunSeconds(2.5f);
    }
    /// With a remote, and the keypad before the eyes.
    void BeginAtTheKeypad() {
        Wear("go");
        Begin();
        for (Selectable* node : {BombNode(), Keypad.Get()}) {
            Selection().Select(node, false);
            Selection().HandleInteract();
            Settle();
        }
    }
};

TEST_F(Gaze, EachTouchpadTellsItsGestures) {
    Wear("gearvr");
    ReachSetup();
    std::string heard;
    const auto listen = [&](TouchpadControls& pad) {
        for (const auto& [event, word] : {std::pair(&pad.OnTapDown, "down "),
                                          {&pad.OnTapUp, "up "},
                                          {&pad.OnBackShortPress, "back "},
                                          {&pad.OnSwipeLeft, "west "},
                                          {&pad.OnSwipeRight, "east "},
                                          {&pad.OnSwipeUp, "north "},
                                          {&pad.OnSwipeDown, "south "}})
            event->Add([&heard, word = word] { heard += word; });
    };
    const auto swipeAbout = [](engine::ControllerState& pad) {
        for (const Vec2 way : {Vec2(0.8f, 0), Vec2(0, 0.8f), Vec2(-0.6f, -0.6f), Vec2(0.1f, 0)}) Swipe(pad, way);
        Push(pad, ControllerButton::Back);
    };
    listen(*Manager().TouchpadControls);
    swipeAbout(Worn().FedTouchpad());
    EXPECT_EQ(std::exchange(heard, ""), "east north south down up back ");
    Worn().FedTouchpad().Set(ControllerButton::PadTouch, true);
    RunSeconds(0.3f);
    EXPECT_EQ(std::exchange(heard, ""), "down ") << "a finger that rests presses, and keeps pressing";

    engine::ControllerState& remote = Worn().FedHand(Side::Right);
    remote.IsConnected = true;
    listen(*Manager().ThreeDOFControls->TouchpadControls);
    swipeAbout(remote);
    EXPECT_EQ(std::exchange(heard, ""), "west north south back ");
    bool begins = false;
    Manager().ThreeDOFControls->TouchpadControls->OnAnyButtonPress.Add([&begins] { begins = true; });
    Push(remote, ControllerButton::PadClick);
    EXPECT_TRUE(begins && heard.empty()) << "a click does no more than begin the game";
    remote.IsConnected = begins = false;
    RunFrames();
    remote.IsConnected = true;
    Push(remote, ControllerButton::Trigger);
    EXPECT_TRUE(begins) << "so does the press that wakes it";
    EXPECT_EQ(std::exchange(heard, ""), "up ");

    listen(Make("{}").AddComponent<DaydreamControls>());
    Swipe(remote, {0.45f, 0});
    Push(remote, ControllerButton::PadClick);
    EXPECT_EQ(heard, "west down up ");
}

TEST_F(Gaze, TakesTheBombAndTurnsItByStepsWithoutEnd) {
    Wear("gearvr");
    Begin();
    Worn().LookAt(MiddleOf(BombNode()));
    RunSeconds(1);
    const Crosshair& crosshair = *Manager().GazeControls->Crosshair;
    EXPECT_TRUE(BombNode()->Highlight->IsOn());
    EXPECT_EQ(crosshair.Mode(), Crosshair::CrosshairModeEnum::Hit);
    EXPECT_LT(glm::distance(crosshair.Owner().Position(), MiddleOf(BombNode())), 0.25f);
    auto& occluder = BombNode()->Highlight->Owner().AddComponent<CrosshairOccluder>();
    for (const bool hides : {true, false}) {
        occluder.HideCrosshair = hides;
        RunFrames();
        EXPECT_EQ(crosshair.Mode() == Crosshair::CrosshairModeEnum::FadeOut, hides);
    }
    LookAndTap(BombNode());
    ASSERT_TRUE(IsSeenWhole());

    std::vector<bool> showsRear;
    for (int step = 0; step < 6; ++step) {
        Turn({0.8f, 0});
        showsRear.push_back(Selection().GetActiveFace() == FaceEnum::Rear);
    }
    EXPECT_THAT(showsRear, testing::ElementsAre(false, true, true, false, false, true));
    for (int step = 0; step < 2; ++step) Turn({-0.8f, 0});

    for (int step = 0; step < 2; ++step) Turn({0, 0.8f});
    EXPECT_NEAR(Pose().Pitch, 90, 0.5f) << "it springs back from the overshoot";
    PlayerSettingsManager::Instance().PlayerSettings().InvertTiltControls = true;
    Turn({0.8f, 0});
    EXPECT_NEAR(Pose().Pitch, 90, 0.5f) << "a sideways swipe never tilts";
    Turn({-0.8f, 0});
    Turn({0, 0.8f});
    EXPECT_NEAR(Pose().Pitch, 0, 0.5f);

    LookAndTap(Keypad);
    LookAndTap(Key(0));
    EXPECT_EQ(Presses, 1);
    for (int level = 0; level < 2; ++level) Push(Worn().FedTouchpad(), ControllerButton::Back);
    EXPECT_FALSE(IsHeld());
}

TEST_F(Gaze, ARemoteTakesOverInEitherHandAndItsLaserEndsOnWhatIsNear) {
    Wear("gearvr");
    Begin();
    engine::ControllerState& remote = Worn().FedHand(Side::Left);
    remote.IsConnected = true;
    const Vec3 hand = Worn().FedHandInWorld(Side::Left).Position;
    Worn().FeedHand(Side::Left, {hand, engine::LookRotation(MiddleOf(BombNode()) - hand)});
    Push(remote, ControllerButton::Trigger);
    ASSERT_EQ(QvInputManager::CurrentControlType(), ControlType::ThreeDOF);
    EXPECT_FALSE(IsHeld()) << "that press does nothing else";

    RunSeconds(1);
    const ThreeDOFControls& scheme = *Manager().ThreeDOFControls;
    const std::vector<Vec3>& beam = scheme.ControllerLaser->GetComponent<engine::LineRenderer>()->Points;
    EXPECT_LT(glm::distance(beam.at(0), hand), 1e-4f);
    EXPECT_EQ(beam.at(1), scheme.Crosshair->Owner().Position());
    Manager().SetMaxLaserDistance(0.1f);
    RunFrames();
    EXPECT_NEAR(glm::distance(beam.at(0), beam.at(1)), 0.1f, 1e-4f);

    Push(Worn().FedTouchpad(), ControllerButton::PadTouch);
    EXPECT_EQ(QvInputManager::CurrentControlType(), ControlType::ThreeDOF) << "not while the remote is on";
    for (const ControllerButton button : {ControllerButton::PadTouch, ControllerButton::Back}) {
        remote.IsConnected = false;
        Push(Worn().FedTouchpad(), button);
        EXPECT_EQ(QvInputManager::CurrentControlType(), ControlType::Gaze);
        EXPECT_FALSE(scheme.ControllerLaser->IsActiveInHierarchy());
        remote.IsConnected = true;
        RunFrames(2);
        EXPECT_TRUE(scheme.ControllerLaser->IsActiveInHierarchy()) << "it aims as soon as it is picked up";
        EXPECT_TRUE(scheme.Crosshair->IsActiveAndEnabled());
    }
}

TEST_F(Gaze, AButtonStaysDownWhileARemoteWakesUpAndComesUpWhenOneDropsOut) {
    Wear("gearvr");
    Begin();
    for (const Selectable* node : {BombNode(), Button.Get()}) LookAndTap(node);
    Worn().LookAt(MiddleOf(Cap));
    Worn().FedTouchpad().Set(ControllerButton::PadTouch, true);
    RunSeconds(0.5f);
    engine::ControllerState& remote = Worn().FedHand(Side::Left);
    remote.IsConnected = true;
    RunFrames(2);
    EXPECT_TRUE(IsCapDown());
    Worn().FedTouchpad().Set(ControllerButton::PadTouch, false);
    RunFrames(2);

    const Vec3 hand = Worn().FedHandInWorld(Side::Left).Position;
    Worn().FeedHand(Side::Left, {hand, engine::LookRotation(MiddleOf(Cap) - hand)});
    RunFrames(2);
    remote.Set(ControllerButton::Trigger, true);
    RunFrames(2);
    EXPECT_TRUE(IsCapDown());
    remote.IsConnected = false;
    RunFrames(2);
    EXPECT_FALSE(IsCapDown());
}

TEST_F(Gaze, ARemoteMeansWhatTheEyesSeeUnderItsCrosshair) {
    BeginAtTheKeypad();
    const Vec3 eye = Worn().FedHeadInWorld().Position, hand = Worn().FedHandInWorld(Side::Right).Position;
    const auto meant = [](Vec3 from, Vec3 to) {
        return GazeTracker::SelectableAlong({from, glm::normalize(to - from)});
    };
    for (float way = 0; way <= 1; way += 0.01f) {
        const Vec3 place = engine::Lerp(MiddleOf(Key(0)), MiddleOf(Key(2)), way);
        const auto crosshair = Crosshair::SurfaceAlong({hand, glm::normalize(place - hand)});
        EXPECT_EQ(meant(hand, place), meant(eye, crosshair.value().Point)) << way;
    }
}

TEST_F(Gaze, ARemoteThatPointsPastTheBombMeansNothingOnIt) {
    BeginAtTheKeypad();
    const Vec3 lap = Worn().FedHeadInWorld().Position + Vec3(0.15f, -0.4f, 0.15f);
    for (float yaw = -20; yaw <= 20; yaw += 5) {
        for (float pitch = -5; pitch <= 25; ++pitch) {
            const engine::Ray ray{lap, engine::Euler(pitch, yaw, 0) * engine::FORWARD};
            if (Crosshair::SurfaceAlong(ray).value().Collider->Owner().IsInside(Bomb().Owner())) continue;
            const Selectable* meant = GazeTracker::SelectableAlong(ray);
            EXPECT_FALSE(meant && meant->Owner().IsInside(Bomb().Owner())) << yaw << " " << pitch;
        }
    }
}

TEST_F(Gaze, ASecondTapOnTheNextModuleGoesNoFurther) {
    Wear("gearvr");
    Mission.GeneratorSetting.FrontFaceOnly = true;
    StartRound(std::vector(5, ComponentTypeEnum::BigButton));
    LookAndTap(BombNode());
    std::vector<const Selectable*> modules;
    for (const auto& module : Bomb().BombComponents)
        if (module->ComponentType == ComponentTypeEnum::BigButton)
            modules.push_back(module->GetComponent<Selectable>());
    for (const Selectable* from : modules) {
        for (const Selectable* next : modules) {
            if (from == next) continue;
            LookAndTap(from);
            Worn().LookAt(MiddleOf(next));
            RunFrames(2);
            for (int tap = 0; tap < 2; ++tap) {
                Push(Worn().FedTouchpad(), ControllerButton::PadTouch, 5);
                RunSeconds(0.1f);
            }
            Settle();
            EXPECT_EQ(Parent(), next);
            Selection().HandleCancel();
            Settle();
        }
    }
}

TEST_F(Gaze, SoonAfterAModuleWasEnteredAnAimedTapCountsAndATremblingOneDoesNot) {
    Wear("gearvr");
    Begin();
    LookAndTap(BombNode());
    const engine::Bounds plate = Button->Highlight->HitBounds();
    // As the module comes to the front, its cap comes to lie 2 degrees from its lower edge, and 6 from its middle.
    for (const auto& [height, isAimed] : {std::pair(-0.4f, false), {0, true}}) {
        Worn().LookAt(Button->Highlight->Owner().TransformPoint(plate.Center + plate.Size * Vec3(0, 0, height)));
        RunFrames(2);
        Push(Worn().FedTouchpad(), ControllerButton::PadTouch);
        RunSeconds(0.2f);
        Worn().LookAt(MiddleOf(Cap));
        RunFrames(2);
        Push(Worn().FedTouchpad(), ControllerButton::PadTouch);
        EXPECT_EQ(Presses, isAimed);
        Settle();
        Selection().HandleCancel();
        Settle();
    }
}

TEST_F(Gaze, ASecondTapWorksNothingThatHasComeUnderTheGaze) {
    Wear("gearvr");
    Begin();
    LookAndTap(BombNode());
    const GazeControls& gaze = *Manager().GazeControls;
    const auto tapAndWatch = [&gaze](Vec3 place, const Selectable* other) {
        Worn().LookAt(place);
        RunFrames(2);
        Push(Worn().FedTouchpad(), ControllerButton::PadTouch, 5);
        for (int frame = 0; frame < 15; ++frame) {
            RunFrames();
            EXPECT_NE(gaze.CurrentSelectable(), other);
        }
        Settle();
    };
    tapAndWatch(MiddleOf(Cap), Cap);  // enters the button's module
    EXPECT_EQ(Parent(), Button.Get());
    Selection().HandleCancel();
    Settle();
    LookAndTap(Keypad);
    Turn({0, 0.8f});
    for (const float way : {0.4f, 0.42f, 0.44f, 0.46f})
        tapAndWatch(engine::Lerp(MiddleOf(Key(0)), MiddleOf(Key(1)), way), Key(1));
}

TEST_F(Gaze, ASecondTapWorksNothingOnThePageThatTheFirstHasCalled) {
    using enum MenuPageEnum;
    Wear("gearvr");
    ReachSetup();
    const MainMenu& dossier = *Scene().CurrentRoom()->MainMenu;
    LookAndTap(dossier.Selectable);
    for (const auto& [line, page] : {std::pair("Options", OptionsMenu), {"Accessibility", AccessibilityMenu}}) {
        Worn().LookAt(MiddleOf(dossier.CurrentPage()->Owner().Find(line)->GetComponent<Selectable>()));
        RunFrames(2);
        for (int tap = 0; tap < 2; ++tap) {
            Push(Worn().FedTouchpad(), ControllerButton::PadTouch);
            RunSeconds(0.1f);
        }
        Settle();
        ASSERT_EQ(dossier.CurrentPage(), dossier.Page(page)) << line;
    }
    for (const char* line : {"Back", "Accessibility"}) {
        Worn().LookAt(MiddleOf(dossier.CurrentPage()->Owner().Find(line)->GetComponent<Selectable>()));
        RunFrames(2);
        Push(Worn().FedTouchpad(), ControllerButton::PadTouch);
        RunSeconds(0.2f);
    }
    EXPECT_EQ(dossier.CurrentPage(), dossier.Page(AccessibilityMenu)) << "the line beside the first was aimed at";
}

TEST_F(Gaze, WhoeverKeepsTappingReachesTheNextKeyHoweverSlowly) {
    Wear("gearvr");
    Mission.GeneratorSetting.FrontFaceOnly = true;
    StartRound({ComponentTypeEnum::Password});
    const auto* module = Module(ComponentTypeEnum::Password).GetComponent<Selectable>();
    LookAndTap(BombNode());
    LookAndTap(module);
    constexpr int TAPS = 20;
    for (float tap = 0; tap <= TAPS; ++tap) {
        Worn().LookAt(engine::Lerp(MiddleOf(module->Children.at(0)), MiddleOf(module->Children.at(1)), tap / TAPS));
        RunFrames(6);
        Push(Worn().FedTouchpad(), ControllerButton::PadTouch, 5);
    }
    EXPECT_EQ(Manager().GazeControls->CurrentSelectable(), module->Children.at(1));
}

/// A device with a remote, and what presses there.
class Remotes : public Gaze, public testing::WithParamInterface<std::pair<const char*, ControllerButton>> {
protected:
    static engine::ControllerState& Remote() { return Worn().FedHand(Side::Right); }
    static void AimAt(const Selectable* node) {
        const Vec3 hand = Worn().FedHandInWorld(Side::Right).Position;
        Worn().FeedHand(Side::Right, {hand, engine::LookRotation(MiddleOf(node) - hand)});
        RunFrames(2);
    }
    void BeginAtTheCap() {
        const auto [device, trigger] = GetParam();
        Wear(device);
        Begin();
        Remote().IsConnected = true;
        if (QvInputManager::CurrentControlType() != ControlType::ThreeDOF) Push(Remote(), trigger);
        for (const Selectable* node : {BombNode(), Button.Get()}) {
            AimAt(node);
            Push(Remote(), trigger);
            Settle();
        }
        AimAt(Cap);
    }
};

TEST_P(Remotes, TheHeadsetsOwnMenuLetsGoOfNoPartAndThePressThatClosesItWorksNone) {
    BeginAtTheCap();
    for (const bool isHeldBefore : {true, false}) {
        Remote().Set(GetParam().second, isHeldBefore);
        RunFrames();
        Worn().FeedFocus(false);
        RunSeconds(1);
        EXPECT_EQ(IsCapDown(), isHeldBefore);
        Worn().FeedFocus(true);
        Push(Remote(), GetParam().second, 2);
        EXPECT_FALSE(IsCapDown());
    }
    EXPECT_EQ(Presses, 1);
}

TEST_P(Remotes, SwipesTurnTheBombButNeverLetGoOfAHeldPart) {
    BeginAtTheCap();
    engine::ControllerState& remote = Remote();
    const ControllerButton trigger = GetParam().second;
    remote.Set(trigger, true);
    RunFrames();
    ASSERT_TRUE(IsCapDown());
    for (const Vec2 way : {Vec2(0.8f, 0), Vec2(0.8f, 0), Vec2(0.8f, 0), Vec2(0, 0.8f), Vec2(0, -0.8f), Vec2(-0.8f, 0),
                           Vec2(-0.8f, 0), Vec2(-0.8f, 0)}) {
        Swipe(remote, way);
        RunSeconds(0.5f);
        ASSERT_TRUE(IsCapDown()) << "after a swipe by " << way.x << ", " << way.y;
    }
    remote.Set(trigger, false);
    RunFrames();
    EXPECT_FALSE(IsCapDown());
    for (int step = 0; step < 3; ++step) Swipe(remote, {0.8f, 0});
    RunFrames();
    EXPECT_EQ(Selection().GetActiveFace(), FaceEnum::Rear);
}

INSTANTIATE_TEST_SUITE_P(On, Remotes,
                         testing::Values(std::pair("go", ControllerButton::Trigger),
                                         std::pair("gearvr", ControllerButton::Trigger),
                                         std::pair("daydream", ControllerButton::PadClick)),
                         [](const auto& info) { return info.param.first; });

TEST_F(Gaze, BackLeavesAScreenFromTheHeadsetAndFromARemote) {
    Wear("gearvr");
    ReachSetup();
    for (engine::ControllerState* device : {&Worn().FedTouchpad(), &Worn().FedHand(Side::Right)}) {
        device->IsConnected = true;
        Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::GameOverview);
        ASSERT_TRUE(RunUntil([] {
            const MenuScreen* screen = MenuManager::Instance ? MenuManager::Instance->CurrentScreen() : nullptr;
            return screen && screen->IsSelectionActive();
        }));
        Push(*device, ControllerButton::Back);
        ReachSetup();
    }
}

}  // namespace
