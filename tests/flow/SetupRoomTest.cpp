#include "core/interaction/SelectableArea.h"
#include "flow/props/ElevatorSwitch.h"
#include "input/AbstractCameraRig.h"
#include "input/PlayerController.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionDetailPage.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "menus/hud/BackUI.h"
#include "mods/loading/ModManager.h"
#include "progress/DemoManager.h"
#include "progress/tournaments/TournamentManager.h"
#include "support/TableTest.h"

namespace game {
namespace {

class SetupTable : public TableTest {
protected:
    static bool IsOffered(const HoldableSpawnPoint* point) {
        const FloatingHoldable* thing = SetupRoom().HoldableAt(point);
        const bool isInGrid =
            std::ranges::count(NodeOf(&SetupRoom())->Children, NodeOf(thing), &engine::Ptr<Selectable>::Get);
        EXPECT_EQ(isInGrid, thing->Owner().IsActiveInHierarchy()) << thing->Name();
        return isInGrid;
    }
    /// How far the row's middle is to the right of the table's, in metres.
    static float MiddleOfRow() {
        std::vector<float> across;
        for (const HoldableSpawnPoint* point : {Points().Manual.Get(), Points().FreePlay.Get(), Points().Bombs.Get(),
                                                Points().Menu.Get(), Points().Mods.Get()}) {
            const FloatingHoldable* thing = SetupRoom().HoldableAt(point);
            if (thing && thing->Owner().IsActiveSelf()) across.push_back(thing->Owner().Position().x);
        }
        const auto [left, right] = std::ranges::minmax(across);
        return (left + right) / 2;
    }
    /// As for the language screen: the room stays the same.
    static void StepOutAndIn() {
        Scene().SetupState->PrepareForExitState();
        Scene().SetupState->ExitState();
        RunFrames();
        Scene().EnterSetupState();
        Settle();
    }
    static const SetupSpawnPoints& Points() { return SetupRoom().CurrentSetupSpawnPoints(); }
};

TEST_F(SetupTable, TheFreeplayDeviceIsEarnedAndADemoOrATournamentTakesItAway) {
    ReachSetup();
    EXPECT_EQ(Scene().CurrentRoom(), &SetupRoom());
    EXPECT_FALSE(IsOffered(Points().FreePlay));

    ReachSetupWithFreeplay();
    EXPECT_TRUE(IsOffered(Points().FreePlay));
    EXPECT_FALSE(SetupRoom().ElevatorSwitch->Owner().IsActiveSelf()) << "only hands get the lift";

    TournamentManager::Instance().IsActive = true;
    ComeBack();
    EXPECT_FALSE(IsOffered(Points().FreePlay));
    EXPECT_EQ(NodeOf(&SetupRoom())->DefaultSelectableIndex, 0);

    TournamentManager::Instance().IsActive = false;
    DemoManager::Instance().Settings.HideFreeplayDevice = true;
    ComeBack();
    EXPECT_FALSE(IsOffered(Points().FreePlay));
}

TEST_F(SetupTable, TheRowLiesInTheMiddleWhateverIsInIt) {
    ReachSetup();
    EXPECT_NEAR(MiddleOfRow(), 0, 0.001f);
    ReachSetupWithFreeplay();
    EXPECT_NEAR(MiddleOfRow(), 0, 0.001f);

    const engine::GameObject& binder = SetupRoom().BombBinder->Owner();
    const float place = binder.Position().x;
    ClickOn(SetupRoom().BombBinder);
    Click(PixelOf(NodeOf(SetupRoom().BombBinder)), engine::MouseButton::Right);
    Settle();
    EXPECT_NEAR(binder.Position().x, place, 0.001f) << "and it returns there";

    TournamentManager::Instance().IsActive = true;
    ComeBack();
    EXPECT_NEAR(MiddleOfRow(), 0, 0.001f) << "on either side of the plunger";
}

TEST_F(SetupTable, WhatModsBringIsPlacedUntilThePlacesRunOut) {
    ReachSetup();
    const std::size_t places = Points().AdditionalSpawnPoints.size();
    Files toys;
    while (toys.size() < places + 2)
        toys[fmt::format("templates/{}.json", toys.size())] = R"({ "name": "Toy", "box": 0.1, "components": [
            { "type": "JxHoldable", "HoldableAvailability": "SETUP" }, { "type": "JxSelectable" } ] })";
    Install("toys", toys);
    LoadMods();
    ComeBack();
    EXPECT_EQ(std::ranges::count(SetupRoom().Owner().Children(), "Toy", &engine::GameObject::Name), places);
    for (const auto& point : Points().AdditionalSpawnPoints) EXPECT_TRUE(IsOffered(point));
}

TEST_F(SetupTable, ADroppedThingLandsOnTheTableOrTheFloor) {
    ReachSetup();
    for (const auto& [z, ground] : {std::pair{0.9f, 0.74f}, {-0.8f, 0.0f}}) {
        engine::GameObject& thing = Make(R"({ "components": [
            { "type": "BoxCollider", "Size": [0.1, 0.1, 0.1] }, { "type": "Rigidbody" } ] })");
        thing.SetPosition({0, 1.2f, z});
        RunSeconds(2);
        EXPECT_NEAR(thing.Position().y, ground + 0.05f, 0.01f);
    }
}

TEST_F(SetupTable, ADemonstrationsCardStandsBehindTheBinderUntilThatIsPickedUp) {
    ReachSetupWithFreeplay();
    DemoSettings& demo = DemoManager::Instance().Settings;
    demo.ShouldShowDemoInstruction = demo.ShowFirstTimeMissionOnInitialBombBinderPickup = true;
    ComeBack();
    const engine::Ptr card = Scene().SetupState->Owner().Find("DemoCard");
    const BombBinder& binder = *SetupRoom().BombBinder;
    EXPECT_FLOAT_EQ(card->Position().x, binder.Owner().Position().x);
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_TRUE(card->IsActiveSelf());
        EXPECT_FALSE(binder.MissionDetailPage->StartButton->IsSelectableAreaActive()) << "the cover lies over it";
        ClickOn(&binder);
        EXPECT_FALSE(card->IsActiveSelf());
        EXPECT_TRUE(binder.MissionDetailPage->StartButton->IsSelectableAreaActive());
        StepOutAndIn();
    }
}

TEST_F(SetupTable, NothingOfTheShutBinderCanBePressedButItsCover) {
    ReachSetup();
    const BombBinder& binder = *SetupRoom().BombBinder;
    for (const Selectable* node : binder.GetComponentsInChildren<Selectable>())
        EXPECT_EQ(node->IsSelectableAreaActive(), node == NodeOf(&binder)) << node->Name();
}

TEST_F(SetupTable, ANarrowWindowShowsTheWholeRowAndWhatIsHeldAsLargeAsEver) {
    engine::Screen::SetSize(1280, 720);
    ReachSetupWithFreeplay();
    const engine::Camera& camera = *engine::Camera::Main();
    const float lens = camera.FieldOfView;
    engine::Screen::SetSize(960, 720);
    Settle();
    const engine::Vec3 outerCorner = Points().Manual->Owner().Position() + engine::Vec3(-0.1f, 0, -0.13f);
    EXPECT_GT(camera.WorldToScreenPoint(outerCorner).x, 0);
    ClickOn(SetupRoom().BombBinder);
    EXPECT_NEAR(camera.FieldOfView, lens, 0.01f);
}

TEST_F(SetupTable, ASeedIsForgottenOnComingBack) {
    EnterRound({ComponentTypeEnum::Wires}, /*seed=*/7);
    ComeBack();
    EXPECT_EQ(GameplayState::BombSeedToUse, GameplayState::RANDOM_SEED);
}

TEST_F(SetupTable, WhatWasHeldOnLeavingLiesInItsPlaceOnComingBack) {
    ReachSetupWithFreeplay();
    const FreeplayDevice* device = SetupRoom().FreeplayDevice;
    const engine::Vec2 onTable = PixelOf(NodeOf(device));
    Click(onTable);
    StepOutAndIn();
    EXPECT_LT(glm::distance(PixelOf(NodeOf(device)), onTable), 1) << "and the camera looks at the table";
    EXPECT_LT(engine::Angle(device->Owner().Find("Lid")->LocalRotation(), engine::NO_ROTATION), 1);
    EXPECT_FALSE(device->ObjectsToDisableOnLidClose.at(0)->IsActiveSelf());
    EXPECT_FALSE(NodeOf(device)->GetDefaultChild()->SelectableArea->IsActive());
    Click(onTable);
    EXPECT_TRUE(device->IsOpen());
}

TEST_F(SetupTable, AFingerHasOneBackButtonHoweverOftenTheRoomIsEntered) {
    UsePhone();
    ReachSetupWithFreeplay();
    StepOutAndIn();
    const auto buttons = Scene().SetupState->Owner().GetComponentsInChildren<BackUI>(engine::Search::WithInactive);
    ASSERT_EQ(buttons.size(), 1u);
    EXPECT_FALSE(buttons[0]->Owner().IsActiveSelf());

    ClickOn(SetupRoom().FreeplayDevice);
    ASSERT_TRUE(IsHeld());
    EXPECT_GT(Scene().PlayerController->CameraRig->GetZoomLevel(), 0);
    Click(engine::Canvas::ElementOf(buttons[0]->Back->Owner())->MiddleOnScreen());
    EXPECT_FALSE(IsHeld());
    EXPECT_FALSE(buttons[0]->Owner().IsActiveSelf());
    EXPECT_EQ(Scene().PlayerController->CameraRig->GetZoomLevel(), 0);
}

}  // namespace
}  // namespace game
