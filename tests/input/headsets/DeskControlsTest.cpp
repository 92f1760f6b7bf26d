#include "input/headsets/DeskControls.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "flow/props/ElevatorSwitch.h"
#include "flow/rooms/ElevatorRoom.h"
#include "input/QvInputManager.h"
#include "input/gaze/Crosshair.h"
#include "manual/binder/BombBinder.h"
#include "menus/dossier/MainMenu.h"
#include "menus/widgets/SpreadCentring.h"
#include "modules/parts/SnippableWire.h"
#include "modules/parts/ToggleSwitch.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Platforms.h"
#include "progress/ProgressionManager.h"
#include "support/RoundTest.h"

using namespace game;
using engine::Input;
using engine::Key;
using engine::Vec2;
using engine::Vec3;

namespace {

/// A person at a desk, who has nothing but the window, a mouse and keys.
class AtADesk : public RoundTest, public testing::WithParamInterface<const char*> {
protected:
    void SetUp() override {
        AbstractPlatformUtil::SetInstance(Platforms::Create(GetParam()));
        DeskControls::Create();
        Mission.GeneratorSetting.FrontFaceOnly = true;
        StartRound({ComponentTypeEnum::Wires, ComponentTypeEnum::Keypad});
    }

    /// Moves the pointer until it lies on the thing, or the gaze does.
    static void PointAt(const engine::Component& thing) {
        PointAt(
            [&] { return thing.GetComponent<Selectable>()->SelectableArea->Colliders.at(0)->WorldBounds().Center; });
    }
    static void PointAt(const std::function<Vec3()>& place) {
        const bool isGazing = QvInputManager::CurrentControlType() == ControlType::Gaze;
        for (int i = 0; i < 30; ++i) {
            const Vec2 seen = engine::Camera::Main()->WorldToScreenPoint(place());
            Input::FeedPointer(isGazing ? Input::PointerPosition() + (seen - engine::Screen::Size() / 2.0f) / 2.0f
                                        : seen);
            RunFrames(2);
        }
    }
    static void Click() {
        for (const bool isDown : {true, false}) {
            Input::FeedButton(engine::MouseButton::Left, isDown);
            RunFrames(4);
        }
        RunSeconds(1);
    }
    static void Press(Key key, float seconds = 0.05f) {
        Input::FeedKey(key, true);
        RunSeconds(seconds);
        Input::FeedKey(key, false);
        RunSeconds(3);
    }
    static bool CutsAWire() {
        const SnippableWire& wire = *Module(ComponentTypeEnum::Wires).GetComponentInChildren<SnippableWire>();
        PointAt(wire);
        Click();
        return wire.Snipped();
    }
    /// 1 when its front is to the player, -1 when its back is.
    static float Facing(const engine::Component& thing) {
        return -glm::dot(thing.Owner().Up(), engine::Camera::Main()->Owner().Forward());
    }
};

using PointingAtADesk = AtADesk;
using HandsAtADesk = AtADesk;

TEST_P(PointingAtADesk, PicksUpTurnsAndCuts) {
    Input::FeedPointer(engine::Screen::Size() * Vec2(0.5f, 0.6f));
    RunSeconds(1);
    const Crosshair& crosshair = *engine::World::FindComponent<Crosshair>();
    EXPECT_EQ(crosshair.Mode(), Crosshair::CrosshairModeEnum::Hit) << "on the wall";

    PointAt(Bomb());
    Click();
    Press(Key::D);
    EXPECT_GT(glm::dot(Bomb().Owner().Up(), engine::RIGHT), 0.5f) << "its front goes the key's way";
    Press(Key::D);
    EXPECT_LT(Facing(Bomb()), -0.5f);
    PointAt([] { return Bomb().Owner().Position(); });
    RunSeconds(1);
    EXPECT_LT(glm::distance(crosshair.Owner().Position(), Bomb().Owner().Position()), 0.15f)
        << "on the bare back, not the wall";
    for (const Key key : {Key::A, Key::A}) Press(key);
    PointAt(Module(ComponentTypeEnum::Wires));
    Click();
    EXPECT_TRUE(CutsAWire());
}

TEST_P(PointingAtADesk, RecentresOnWhereTheHeadLooks) {
    const auto aside = [] { return engine::Camera::Main()->Owner().Forward().x; };
    Input::FeedPointer(engine::Screen::Size() * Vec2(0.8f, 0.5f));
    Press(Key::F3);
    EXPECT_NEAR(aside(), 0, 0.01f);
    for (const Key key : {Key::F2, Key::F3, Key::F2}) Press(key);
    Input::FeedPointer(engine::Screen::Size() / 2.0f);
    RunFrames(2);
    EXPECT_NEAR(aside(), 0, 0.01f) << "also once a remote is laid down with which it was done";
}

TEST_P(HandsAtADesk, FetchTurnCutPutBackAndCallTheDossier) {
    const Vec3 place = Bomb().Owner().Position();
    PointAt(Bomb());
    Press(Key::Space);
    EXPECT_GT(Facing(Bomb()), 0.99f);
    Press(Key::D, 1.5f);
    EXPECT_LT(Facing(Bomb()), -0.95f);
    Press(Key::R);
    EXPECT_TRUE(CutsAWire());
    Press(Key::Space);
    EXPECT_LT(glm::distance(Bomb().Owner().Position(), place), 0.03f);

    Bomb().Owner().SetRotation(engine::AngleAxis(40, engine::UP) * Bomb().Owner().Rotation());
    Bomb().Owner().SetPosition(place + engine::UP * 0.15f);
    RunSeconds(2);
    PointAt(Bomb());
    Press(Key::Space);
    EXPECT_GT(Facing(Bomb()), 0.99f) << "also from where it fell";
    Press(Key::Space);

    const MainMenu& dossier = *Round().Room->MainMenu;
    Press(Key::M);
    EXPECT_GT(Facing(dossier), 0.99f);
    Press(Key::Space);
    EXPECT_LT(glm::distance(dossier.Owner().Position(), dossier.GetComponent<FloatingHoldable>()->OrigPosition), 0.03f);
}

TEST_P(HandsAtADesk, FetchTheBinderFromBesideTheDeviceAndHoldItsSpineInTheMiddle) {
    // With these passed, the device lies on the table, and the binder has lines down to where the hand takes it.
    for (const char* mission : {"gameoverviewtutorial", "controlstutorial", "firsttime"})
        ProgressionManager::Instance().RecordBeatMission(mission);
    Scene().ReturnToSetupState();
    RunSeconds(10);
    const BombBinder& binder = *engine::World::FindComponent<BombBinder>();
    PointAt(binder);
    Press(Key::Space);
    EXPECT_GT(Facing(binder), 0.99f);
    Press(Key::Space);
    PointAt(binder);
    Press(Key::Space);
    EXPECT_GT(Facing(binder), 0.99f) << "also from the table, where it lies open";
    const Vec3 fromEyes = binder.Owner().Position() - engine::Camera::Main()->Owner().Position();
    EXPECT_NEAR(fromEyes.x, binder.GetComponentInChildren<SpreadCentring>()->Shift, 0.02f);
}

TEST_P(HandsAtADesk, ThrowTheSwitchThatMovesTheRoundIntoTheLift) {
    ProgressionManager::Instance().RecordBeatMission("firsttime");  // it comes with freeplay
    Scene().ReturnToSetupState();
    RunSeconds(10);
    Press(Key::RightArrow, 1);
    PointAt(*engine::World::FindComponent<ElevatorSwitch>()->Switch);
    Click();
    EnterRound({ComponentTypeEnum::Wires});
    EXPECT_TRUE(dynamic_cast<ElevatorRoom*>(Round().Room.Get()));
}

INSTANTIATE_TEST_SUITE_P(, PointingAtADesk, testing::Values("gearvr", "go", "daydream"));
INSTANTIATE_TEST_SUITE_P(, HandsAtADesk, testing::Values("quest", "steamvr"));

}  // namespace
