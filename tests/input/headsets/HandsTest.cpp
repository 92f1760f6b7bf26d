#include "engine/Application.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/light/Light.h"
#include "flow/props/ElevatorSwitch.h"
#include "flow/rooms/ElevatorRoom.h"
#include "flow/rooms/PostGameRoom.h"
#include "flow/states/PostGameState.h"
#include "flow/states/UnlockState.h"
#include "input/hands/MotionControls.h"
#include "input/hands/QvSteamVRController.h"
#include "input/hands/QvTrackedController.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionDetailPage.h"
#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"
#include "manual/binder/contents/MissionTableOfContentsPage.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "manual/binder/contents/MissionTableOfContentsToCEntry.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuPage.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "menus/freeplay/FreeplayScreen.h"
#include "menus/screens/MenuManager.h"
#include "menus/tutorials/ControlsTutorialCards.h"
#include "menus/tutorials/MotionControlsTutorialScreen.h"
#include "menus/widgets/ChildTransparency.h"
#include "mods/api/JxGameCommands.h"
#include "mods/screens/ModManagerHoldable.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/SnippableWire.h"
#include "modules/parts/ToggleSwitch.h"
#include "modules/wires/TutorialWireSetComponent.h"
#include "platform/Platforms.h"
#include "progress/DemoManager.h"
#include "progress/missions/MissionManager.h"
#include "support/TableTest.h"

using namespace game;
using engine::ControllerButton;
using engine::Side;
using engine::Vec3;

namespace {

/// One family of controllers with a grip, and one with a single trigger.
class Hands : public TableTest, public testing::WithParamInterface<const char*> {
protected:
    void SetUp() override {
        TableTest::SetUp();
        AbstractPlatformUtil::SetInstance(Platforms::Create(GetParam()));
    }

    static engine::SimulatedHeadset& Worn() { return *engine::SimulatedHeadset::Current(); }
    static QvTrackedController& Hand(Side side) {
        return *QvInputManager::Instance->MotionControls->Controllers.at(static_cast<int>(side));
    }
    static bool Holds(Side side, const engine::Component* thing) {
        return Hand(side).CurrentlyGrabbedObject() == &thing->Owner();
    }
    static Vec3 MiddleOf(const engine::Component* thing) {
        const Highlightable& highlight = *NodeOf(thing)->Highlight;
        return highlight.Owner().TransformPoint(highlight.HitBounds().Center);
    }

    static void Put(Side side, Vec3 tip) {
        Worn().FeedHand(side, {tip, engine::Euler(40, 0, 0)});
        RunFrames(2);
    }
    static void Move(Side side, Vec3 way, int frames = 30) {
        for (int frame = 0; frame < frames; ++frame) {
            Worn().FedHand(side).Pose.Position += way / static_cast<float>(frames);
            RunFrames();
        }
    }
    static void Set(Side side, ControllerButton button, bool down) {
        Worn().FedHand(side).Set(button, down);
        RunFrames();
    }
    static void Squeeze(Side side, bool down) {
        const bool isSingle = Hand(side).UseSingleTriggerForGrabbingAndInteracting;
        Set(side, isSingle ? ControllerButton::Trigger : ControllerButton::Grip, down);
    }
    /// By the edge on that hand's side.
    static void Take(Side side, const engine::Component* thing) {
        const Highlightable& highlight = *NodeOf(thing)->Highlight;
        const engine::Bounds box = highlight.HitBounds();
        Put(side,
            highlight.Owner().TransformPoint(box.Center + box.Size * Vec3(side == Side::Left ? -0.5f : 0.5f, 0, 0)));
        Squeeze(side, true);
    }
    static void Work(const engine::Component* part, Side side = Side::Right) {
        Put(side, MiddleOf(part));
        Set(side, ControllerButton::Trigger, true);
        Set(side, ControllerButton::Trigger, false);
    }

    static void PassOverThrowAndWait(const engine::Component* thing) {
        SCOPED_TRACE(thing->Name());
        const Vec3 place = thing->Owner().Position();
        Take(Side::Left, thing);
        Move(Side::Left, engine::UP * 0.4f);
        RunSeconds(1);
        ASSERT_TRUE(Holds(Side::Left, thing));
        EXPECT_NEAR(thing->Owner().Position().y, place.y + 0.4f, 0.01f);

        Take(Side::Right, thing);
        ASSERT_TRUE(Holds(Side::Right, thing));
        EXPECT_FALSE(Hand(Side::Left).IsGrabbingObject());
        Squeeze(Side::Left, false);
        ASSERT_TRUE(Holds(Side::Right, thing));

        Move(Side::Right, -engine::FORWARD * 0.5f, 15);
        Worn().FedHand(Side::Right).Pose.Position -= engine::FORWARD / 30.0f;
        Squeeze(Side::Right, false);
        EXPECT_NEAR(thing->GetComponent<engine::Rigidbody>()->Velocity().z, -2, 0.1f);
        RunSeconds(3);
        EXPECT_THAT(thing->Owner().Position().y, testing::AllOf(testing::Gt(-0.01f), testing::Lt(0.35f)));
        RunSeconds(4);
        EXPECT_LT(glm::distance(thing->Owner().Position(), place), 0.01f);
    }
};

/// For the devices that support mods.
using HandsWithMods = Hands;

TEST_P(Hands, OneHoldsTheBombAndTheOtherPressesAndAloneFeelsIt) {
    Begin();
    Take(Side::Left, &Bomb());
    Move(Side::Left, engine::UP * 0.2f);
    ASSERT_TRUE(Holds(Side::Left, &Bomb()));
    EXPECT_FALSE(Hand(Side::Left).BodyRenderer->IsActiveAndEnabled());

    Put(Side::Right, MiddleOf(Key(2)));
    EXPECT_TRUE(Key(2)->Highlight->IsOn());
    RunSeconds(0.5f);
    Set(Side::Right, ControllerButton::Trigger, true);
    EXPECT_EQ(Presses, 1);
    EXPECT_GT(Worn().Vibration(Side::Right), 0);
    EXPECT_EQ(Worn().Vibration(Side::Left), 0);
    Set(Side::Right, ControllerButton::Trigger, false);

    Put(Side::Right, MiddleOf(Cap));
    Set(Side::Right, ControllerButton::Trigger, true);
    Move(Side::Right, engine::UP * 0.2f);
    EXPECT_TRUE(IsCapDown()) << "it stays pressed wherever the hand goes";
    Set(Side::Right, ControllerButton::Trigger, false);
    EXPECT_FALSE(IsCapDown());
    EXPECT_TRUE(Holds(Side::Left, &Bomb()));

    // A hand that trembles rests it on the table, and the other one goes on.
    const Vec3 resting = Worn().FedHand(Side::Left).Pose.Position - engine::UP * 0.205f;
    Move(Side::Left, -engine::UP * 0.205f);
    for (int frame = 0; frame < 120; ++frame) {
        const float time = static_cast<float>(frame) / 60;
        Worn().FedHand(Side::Left).Pose = {resting + Vec3(0.002f * std::sin(45 * time)),
                                           engine::Euler(40 + std::sin(30 * time), 0, std::sin(40 * time))};
        RunFrames();
    }
    const int pressesBefore = Presses;
    Work(Key(2));
    EXPECT_EQ(Presses, pressesBefore + 1);
    EXPECT_TRUE(Holds(Side::Left, &Bomb()));

    Move(Side::Left, -engine::UP * 0.5f);
    EXPECT_FALSE(Hand(Side::Left).IsGrabbingObject()) << "the table is stronger than the grip";
    EXPECT_TRUE(Hand(Side::Left).BodyRenderer->IsActiveAndEnabled());
}

TEST_P(Hands, OneButtonThatIsTriggerAndGripPressesAPartAndTakesElsewhere) {
    const auto select = [](bool down) {
        Worn().FedHand(Side::Right).Set(ControllerButton::Grip, down);
        Set(Side::Right, ControllerButton::Trigger, down);
    };
    Begin();
    Take(Side::Left, &Bomb());
    Put(Side::Right, MiddleOf(Key(2)));
    select(true);
    select(false);
    EXPECT_EQ(Presses, 1);
    EXPECT_TRUE(Holds(Side::Left, &Bomb()));

    Put(Side::Right, Worn().FedHandInWorld(Side::Left).Position);
    select(true);
    EXPECT_TRUE(Holds(Side::Right, &Bomb()));
}

TEST_P(Hands, AHandThatGoesThroughAPageStaysOnItsLineAndOneFromBehindFindsNone) {
    ReachSetup();
    const engine::GameObject& dossier = SetupRoom().MainMenu->Owner();
    Take(Side::Left, SetupRoom().MainMenu);
    Move(Side::Left, engine::UP * 0.3f);
    RunSeconds(1);
    const Selectable* line = SetupRoom().MainMenu->CurrentPage()->GetComponent<Selectable>()->GetDefaultChild();
    const auto touched = [&](float height) {
        Move(Side::Right, MiddleOf(line) + dossier.Up() * height - Worn().FedHandInWorld(Side::Right).Position);
        return Hand(Side::Right).CurrentSelectable();
    };
    Put(Side::Right, MiddleOf(line) + dossier.Up() * 0.1f);
    EXPECT_EQ(touched(0), line);
    EXPECT_EQ(touched(-0.02f), line);
    EXPECT_FALSE(touched(-0.04f));
    EXPECT_FALSE(touched(-0.2f));
    EXPECT_FALSE(touched(-0.02f));
}

TEST_P(Hands, APageThatWasTouchedFromTheFrontCanBeTakenFromBehind) {
    ReachSetup();
    const MainMenu& dossier = *SetupRoom().MainMenu;
    Take(Side::Left, &dossier);
    Move(Side::Left, engine::UP * 0.3f);
    RunSeconds(1);
    const Vec3 line = MiddleOf(dossier.CurrentPage()->GetComponent<Selectable>()->GetDefaultChild());
    const Vec3 up = dossier.Owner().Up();
    Put(Side::Right, line);
    ASSERT_TRUE(Hand(Side::Right).CurrentSelectable());
    Put(Side::Right, line + up * 0.3f);
    Put(Side::Right, line - up * 0.3f);
    Put(Side::Right, line - up * 0.02f);
    Squeeze(Side::Right, true);
    EXPECT_TRUE(Holds(Side::Right, &dossier));
}

TEST_P(Hands, WhatLiesOpenTellsAtOnceWhatTheDossierChanges) {
    ReachSetupWithFreeplay();
    const FreeplayDevice& device = *SetupRoom().FreeplayDevice;
    Take(Side::Left, &device);
    Move(Side::Left, engine::UP * 0.1f);
    RunSeconds(1);
    Work(device.TimeIncrement);
    Put(Side::Right, MiddleOf(device.ModsOnly));
    EXPECT_NE(Hand(Side::Right).CurrentSelectable(), NodeOf(device.ModsOnly)) << "there are no mods";
    Squeeze(Side::Left, false);
    RunSeconds(2);

    const MainMenu& dossier = *SetupRoom().MainMenu;
    Take(Side::Left, &dossier);
    Move(Side::Left, engine::UP * 0.3f);
    RunSeconds(1);
    const auto press = [&dossier](std::string_view entry) {
        Work(dossier.CurrentPage()->Owner().Find(entry)->GetComponent<Selectable>());
        RunSeconds(0.5f);
    };
    for (const auto* entry : {"Options", "Accessibility", "UnlockAllMissions"}) press(entry);
    const auto& contents = *SetupRoom().BombBinder->MissionTableOfContentsPageManager;
    EXPECT_TRUE(contents.GetMissionEntry("iamhardcore")->IsUnlocked);
    for (const auto* entry : {"FreeplayVetos", "Veto0/Plus"}) press(entry);
    EXPECT_NE(FreeplayScreen::GetVetosString(), "");
    EXPECT_THAT(device.Screen->ScreenText->Content, testing::HasSubstr(FreeplayScreen::GetVetosString()));
}

TEST_P(Hands, TheBindersLinesCannotBeTouchedThroughItsCover) {
    ReachSetup();
    const BombBinder& binder = *SetupRoom().BombBinder;
    const Selectable* line = binder.MissionTableOfContentsPageManager->GetMissionEntry("firsttime")->Selectable;
    Put(Side::Right, MiddleOf(line));
    EXPECT_FALSE(Hand(Side::Right).CurrentSelectable());
    Take(Side::Left, &binder);
    Move(Side::Left, engine::UP * 0.3f);
    RunSeconds(1);
    Work(line);
    EXPECT_TRUE(binder.MissionDetailPage->Owner().IsActiveInHierarchy());
}

TEST_P(HandsWithMods, TheTablesOfModsCanBeChosenOnEveryVisit) {
    ReachSetup();
    const BombBinder& binder = *SetupRoom().BombBinder;
    MissionTableOfContentsPageManager& contents = *binder.MissionTableOfContentsPageManager;
    if (!ModManager::Instance) engine::GameObject::Create("Mods").AddComponent<ModManager>();
    Mods().EnableMods();
    const auto table = std::make_shared<TableOfContentsMetaData>("extras", "Missions/freeplay_DisplayName");
    table->AddSection("Extras", {"firsttime"}, /*forceUnlock=*/true);
    Mods().ModMissionToCs.push_back(table);
    contents.ForceFullRefresh();

    for (int visit = 0; visit < 2; ++visit) {
        Take(Side::Left, &binder);
        Move(Side::Left, engine::UP * 0.3f);
        RunSeconds(1);
        Work(contents.GetToCEntry("extras")->Selectable);
        ASSERT_EQ(contents.GetCurrentToCIndex(), 2) << "visit " << visit;
        RunSeconds(1);
        Work(contents.CurrentToCPage()->PreviousButton->GetComponent<Selectable>());
        ASSERT_EQ(contents.GetCurrentToCIndex(), 0);
        Squeeze(Side::Left, false);

        Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::LanguageSelect);
        Reach(State::Unlock);
        RunSeconds(3);
        Scene().UnlockState->ExitTransition();
        ReachSetup();
    }
}

TEST_P(HandsWithMods, TheCataloguesCouponsCannotBeTouchedThroughItsCover) {
    InstallSample();
    ReachSetupWithFreeplay();
    const ModManagerHoldable& catalogue = *engine::Ptr(SetupRoom().GetComponentInChildren<ModManagerHoldable>());
    Put(Side::Right, MiddleOf(catalogue.OpenModManagerButton));
    EXPECT_FALSE(Hand(Side::Right).CurrentSelectable());
    Take(Side::Left, &catalogue);
    Move(Side::Left, engine::UP * 0.3f);
    RunSeconds(1);
    Work(catalogue.OpenModManagerButton);
    Reach(State::ModManager);
}

TEST_P(HandsWithMods, ABombThatAModAddsIsTakenAndItsWiresAreInReach) {
    Begin();
    const engine::GameObject& mod =
        Make(R"({ "components": [ { "type": "JxGameCommands" }, { "type": "ModGameCommands" } ] })");
    JxGeneratorSetting setting;
    setting.ComponentPools = {{.Count = 1, .ComponentTypes = {JxComponentPool::ComponentTypeEnum::Wires}}};
    const JxBomb* second =
        mod.GetComponent<JxGameCommands>()->CreateBomb("", &setting, &PlaceBehindBomb(), /*seed=*/"1");
    RunSeconds(1);
    Take(Side::Left, second);
    Move(Side::Left, {0, 0.25f, -0.35f});
    RunSeconds(1);
    const auto* wire = second->GetComponentInChildren<SnippableWire>()->GetComponent<Selectable>();
    Put(Side::Right, MiddleOf(wire));
    EXPECT_EQ(Hand(Side::Right).CurrentSelectable(), wire);
}

TEST_P(Hands, OneThatIsSwitchedOffIsUnseenUntilItIsBack) {
    ReachSetup();
    Put(Side::Right, {0.2f, 1.2f, 0.3f});
    const auto isSeen = [] { return Hand(Side::Right).BodyRenderer->IsActiveAndEnabled(); };
    EXPECT_TRUE(isSeen());
    for (const bool isOn : {false, true}) {
        Worn().FedHand(Side::Right).IsConnected = isOn;
        RunFrames(2);
        EXPECT_EQ(isSeen(), isOn);
    }
}

TEST_P(Hands, TheTriggerThatClosesTheHeadsetsOwnMenuPressesNothing) {
    Begin();
    Put(Side::Right, MiddleOf(Key(2)));
    Worn().FeedFocus(false);
    RunFrames();
    Worn().FeedFocus(true);
    for (const float pull : {0.5f, 0.8f, 0.6f, 1.0f, 0.0f}) {
        Worn().FedHand(Side::Right).Trigger = pull;
        engine::Application::RunFrame(pull == 0.8f ? 1 : engine::Application::FIXED_FRAME_SECONDS);  // a hitch
    }
    EXPECT_EQ(Presses, 0);
    Work(Key(2));
    EXPECT_EQ(Presses, 1);
}

TEST_P(Hands, AWornTriggerThatNeverComesBackAllTheWayStillPresses) {
    Begin();
    engine::ControllerState& hand = Worn().FedHand(Side::Right);
    Put(Side::Right, MiddleOf(Key(2)));
    for (const bool isOn : {false, true}) {
        hand.IsConnected = isOn;
        hand.Trigger = 0.65f;
        RunSeconds(0.4f);
    }
    hand.Trigger = 1;
    RunFrames();
    EXPECT_EQ(Presses, 1);
}

TEST_P(Hands, TheHeadsetsOwnMenuLetsGoOfNothing) {
    Begin();
    Take(Side::Left, &Bomb());
    Move(Side::Left, engine::UP * 0.2f);
    engine::ControllerState& hand = Worn().FedHand(Side::Right);
    for (const bool isLetGoMeanwhile : {false, true}) {
        Put(Side::Right, MiddleOf(Cap));
        Set(Side::Right, ControllerButton::Trigger, true);
        hand.IsConnected = false;  // a frame before the focus goes, and back a few after it
        RunFrames();
        for (const bool hasFocus : {false, true}) {
            Worn().FeedFocus(hasFocus);
            RunSeconds(0.5f);
            EXPECT_TRUE(IsCapDown());
            EXPECT_TRUE(Holds(Side::Left, &Bomb()));
        }
        hand.IsConnected = true;
        Set(Side::Right, ControllerButton::Trigger, !isLetGoMeanwhile);
        EXPECT_EQ(IsCapDown(), !isLetGoMeanwhile);
        Set(Side::Right, ControllerButton::Trigger, false);
        EXPECT_FALSE(IsCapDown());
    }
}

TEST_P(Hands, TheButtonThatClosesTheHeadsetsOwnMenuCallsNoDossier) {
    Begin();
    for (const Side side : {Side::Left, Side::Right}) Take(side, BombNode());
    for (const bool hasFocus : {false, true}) {
        Worn().FeedFocus(hasFocus);
        Set(Side::Right, ControllerButton::Menu, true);  // closes that menu
    }
    RunFrames();
    EXPECT_TRUE(Holds(Side::Right, BombNode()));
    for (const bool isDown : {false, true}) Set(Side::Right, ControllerButton::Menu, isDown);
    EXPECT_TRUE(Hand(Side::Right).IsHoldingMenu()) << "though it still squeezes";
}

TEST_P(Hands, OneWhoseOnlyButtonIsHeldAsItComesBackSnatchesNothing) {
    Begin();
    Take(Side::Left, BombNode());
    Move(Side::Left, {0, 0.3f, -0.1f});
    Put(Side::Right, MiddleOf(Key(2)));
    engine::ControllerState& hand = Worn().FedHand(Side::Right);
    for (const ControllerButton button : {ControllerButton::Trigger, ControllerButton::Grip}) hand.Set(button, true);
    for (const bool isOn : {true, false, true}) {
        hand.IsConnected = isOn;
        RunFrames(2);
        EXPECT_TRUE(Holds(Side::Left, BombNode()));
    }
}

TEST_P(Hands, TakingTheBinderHidesADemonstrationsCard) {
    ReachSetup();
    DemoManager::Instance().Settings.ShouldShowDemoInstruction = true;
    ComeBack();
    const engine::Ptr card = Scene().SetupState->Owner().Find("DemoCard");
    ASSERT_TRUE(card->IsActiveSelf());
    Take(Side::Left, SetupRoom().BombBinder);
    EXPECT_FALSE(card->IsActiveSelf());
}

TEST_P(Hands, AVisitorCanGoBackFromTheFirstMissionToTheContents) {
    ReachSetup();
    DemoManager::Instance().Settings.ShowFirstTimeMissionOnInitialBombBinderPickup = true;
    ComeBack();
    const BombBinder& binder = *SetupRoom().BombBinder;
    Take(Side::Left, &binder);
    Move(Side::Left, engine::UP * 0.3f);
    RunSeconds(1);
    Work(binder.MissionDetailPage->BackButton);
    EXPECT_TRUE(binder.MissionTableOfContentsPageManager->Owner().IsActiveInHierarchy());
}

TEST_P(Hands, TheResultsLieOpenForAHandThatIsAloneAndWhileTheLeftOneIsInTheLap) {
    constexpr float IN_LAP = 0.65f, RAISED = 1;
    Mission.GeneratorSetting.TimeLimit = 1;
    Begin();
    for (const Side alone : {Side::Left, Side::Right}) {
        Reach(State::PostGame);
        const BombBinder& binder = *Scene().PostGameState->Room->BombBinder;
        const Vec3 place = binder.GetComponent<FloatingHoldable>()->OrigPosition;
        RunSeconds(5);  // the stamp falls, and the lines are typed
        for (const auto& [isLeftOn, isRightOn, height] : {std::tuple{true, true, IN_LAP},
                                                          {true, true, RAISED},
                                                          {false, true, RAISED},
                                                          {true, true, RAISED},
                                                          {true, true, IN_LAP},
                                                          {true, true, RAISED},
                                                          {alone == Side::Left, alone == Side::Right, RAISED}}) {
            SCOPED_TRACE(fmt::format("left {}, right {}, at {}", isLeftOn, isRightOn, height));
            Worn().FedHand(Side::Left).IsConnected = isLeftOn;
            Worn().FedHand(Side::Right).IsConnected = isRightOn;
            Put(Side::Left, {-0.2f, height, 0.2f});
            const bool isInHand = isLeftOn && isRightOn && height == RAISED;
            EXPECT_EQ(Holds(Side::Left, &binder), isInHand);
            RunSeconds(0.5f);
            for (int frame = 0; frame < 90; ++frame) {
                EXPECT_EQ(Worn().Vibration(Side::Left), 0);
                EXPECT_EQ(Holds(Side::Left, &binder), isInHand);
                RunFrames();
            }
            EXPECT_TRUE(binder.IsOpen());
            EXPECT_TRUE(isInHand || binder.Owner().Position() == place);
        }

        const ResultPage& page = *binder.ResultFreeplayExplodedPage;
        Work(alone == Side::Left ? page.RetryButton : page.ContinueButton, alone);
        Reach(alone == Side::Left ? State::Gameplay : State::Setup);
    }
}

TEST_P(Hands, TheSwitchMovesTheRoundIntoTheLiftWhereOnlyPartsCanBeTouched) {
    using enum ComponentTypeEnum;
    ReachSetupWithFreeplay();
    const Vec3 seatedShoulder{0.2f, 1, 0};
    EXPECT_LT(glm::distance(SetupRoom().ElevatorSwitch->Owner().Position(), seatedShoulder), 0.6f) << "an arm's length";
    Work(SetupRoom().ElevatorSwitch->GetComponentInChildren<Selectable>());
    StartRound({Wires, Venn, WireSequence, Memory, Password});
    EXPECT_TRUE(dynamic_cast<ElevatorRoom*>(Scene().CurrentRoom()));
    for (const BombComponent* module : Bomb().BombComponents)
        EXPECT_FALSE(module->IsSolvable && NodeOf(module)->IsSelectableAreaActive()) << module->Name();
    Take(Side::Left, &Bomb());
    EXPECT_TRUE(Holds(Side::Left, &Bomb()));
}

TEST_P(Hands, WhatIsPassedOverAndThrownLandsAndComesBack) {
    ReachSetupWithFreeplay();
    PassOverThrowAndWait(SetupRoom().BombBinder);
    PassOverThrowAndWait(SetupRoom().MainMenu);
    PassOverThrowAndWait(SetupRoom().FreeplayDevice);
    Begin();
    PassOverThrowAndWait(&Bomb());
}

TEST_P(Hands, WhatLayOnAThingFallsWhenThatIsTaken) {
    Begin();
    engine::GameObject& dossier = Round().Room->MainMenu->Owner();
    dossier.SetPosition(Bomb().Owner().Position() + engine::UP * 0.2f);
    RunSeconds(3);
    ASSERT_GT(dossier.Position().y, 0.85f);
    Take(Side::Left, &Bomb());
    Move(Side::Left, engine::UP * 0.3f);
    RunSeconds(1);
    EXPECT_LT(dossier.Position().y, 0.76f);
}

TEST_P(Hands, WhatIsHeldGoesWithTheHandInEveryPictureOfAnyHeadset) {
    ReachSetup();
    const engine::GameObject& binder = SetupRoom().BombBinder->Owner();
    Take(Side::Left, SetupRoom().BombBinder);
    Move(Side::Left, engine::UP * 0.2f);
    RunSeconds(0.1f);
    Vec3 step{0};  // of the hand; what it holds takes the same one in the next frame
    for (const int rate : {72, 80, 90, 120, 144}) {
        for (int frame = 0; frame < rate / 2; ++frame) {
            const float seconds = (frame % 3 == 0 ? 0.9f : 1.05f) / static_cast<float>(rate);
            const Vec3 expected = binder.Position() + std::exchange(step, engine::UP * 0.2f * seconds);
            Worn().FedHand(Side::Left).Pose.Position += step;
            engine::Application::RunFrame(seconds);
            ASSERT_LT(glm::distance(binder.Position(), expected), 0.0005f) << "frame " << frame << " at " << rate;
        }
    }
}

TEST_P(Hands, ASeatedPlayerReachesWhatLiesBesideTheBomb) {
    Begin();
    for (const auto* thing : Round().Room->GetComponentsInChildren<FloatingHoldable>()) {
        const float side = thing->Owner().Position().x < 0 ? -1 : 1;
        const Vec3 shoulder{0.2f * side, 1, 0};
        EXPECT_LT(glm::distance(thing->DistanceCollider->ClosestPoint(shoulder), shoulder), 0.7f) << thing->Name();
    }
}

TEST_P(Hands, ALampShowsTheUndersideOfTheBombWhileItIsHeld) {
    Begin();
    const auto& lamp = *engine::Ptr(Bomb().Owner().Find("UndersideLamp"))->GetComponent<engine::Light>();
    for (const bool isHeld : {true, false}) {
        if (isHeld) Take(Side::Left, &Bomb());
        Squeeze(Side::Left, isHeld);
        RunFrames(2);
        EXPECT_EQ(lamp.IsEnabled(), isHeld);
    }
}

TEST_P(Hands, ABombThatFallsUnderTheTableOnItsEdgeComesBack) {
    Begin();
    engine::GameObject& bomb = Bomb().Owner();
    const Vec3 place = bomb.Position();
    bomb.SetPosition(place - engine::UP * 0.3f);
    bomb.SetRotation(engine::Euler(0, 0, 90));
    RunSeconds(8);
    EXPECT_LT(glm::distance(bomb.Position(), place), 0.01f);
}

TEST_P(Hands, TheMenuButtonCallsTheDossierAndDropsItAndADemoMakesItWait) {
    ReachSetup();
    const auto press = [](float seconds) {
        Set(Side::Left, ControllerButton::Menu, true);
        RunSeconds(seconds);
        Set(Side::Left, ControllerButton::Menu, false);
        return Hand(Side::Left).IsHoldingMenu();
    };
    EXPECT_TRUE(press(0.1f));
    EXPECT_FALSE(press(0.1f));
    DemoManager::Instance().Settings.MotionControlMenuButtonHoldTime = 2;
    EXPECT_FALSE(press(1));
    EXPECT_TRUE(press(2.1f));
    EXPECT_FALSE(press(0.1f));
    Set(Side::Left, ControllerButton::Menu, true);
    Worn().FeedFocus(false);
    RunSeconds(3);
    Worn().FeedFocus(true);
    EXPECT_FALSE(press(0.1f)) << "the headset's own menu was open meanwhile";
}

TEST_P(Hands, TheDossierOpensInsideTheBombOfTheOtherHandAndThrowsNothing) {
    Begin();
    const MainMenu& dossier = *Scene().CurrentRoom()->MainMenu;
    Take(Side::Left, &Bomb());
    Move(Side::Left, engine::UP * 0.3f);
    const Vec3 place = Bomb().Owner().Position();
    Put(Side::Right, place + Vec3(0.1f, 0, -0.1f));
    Set(Side::Right, ControllerButton::Menu, true);
    Set(Side::Right, ControllerButton::Menu, false);
    RunSeconds(1);
    ASSERT_TRUE(Holds(Side::Right, &dossier));
    ASSERT_TRUE(Holds(Side::Left, &Bomb()));
    EXPECT_LT(glm::distance(Bomb().Owner().Position(), place), 0.01f);

    QvInputManager::Instance->LetGo();
    RunSeconds(3);
    for (const engine::GameObject* thing : {&dossier.Owner(), &Bomb().Owner()})
        EXPECT_GT(thing->Position().y, 0.7f) << thing->Name << " is no longer on the table";
}

TEST_P(Hands, TheDossierComesIntoAHandInTheLapAndUpThroughTheTableButNotDownAgain) {
    Begin();
    const MainMenu& dossier = *Scene().CurrentRoom()->MainMenu;
    Put(Side::Right, {0, 0.6f, 0.2f});
    Set(Side::Right, ControllerButton::Menu, true);
    Set(Side::Right, ControllerButton::Menu, false);
    RunSeconds(1);
    Take(Side::Left, &dossier);
    Move(Side::Left, {0, 0.5f, 0.2f});
    ASSERT_TRUE(Holds(Side::Left, &dossier));
    Move(Side::Left, engine::UP * -0.5f);
    EXPECT_FALSE(Holds(Side::Left, &dossier));
    EXPECT_GT(dossier.Owner().Position().y, 0.7f);
}

TEST_P(Hands, TheMenuHotkeyPutsTheDossierIntoAHandAndItCanBeTakenAgain) {
    ReachSetup();
    const MainMenu* dossier = Scene().CurrentRoom()->MainMenu;
    Scene().CurrentRoom()->ShowMenu();
    EXPECT_TRUE(Holds(Side::Left, dossier));
    Scene().CurrentRoom()->ResetRoom();
    RunSeconds(1);
    Take(Side::Right, dossier);
    EXPECT_TRUE(Holds(Side::Right, dossier));
}

TEST_P(Hands, TheTutorialIsEnteredByLaserAndEndsWithTheRoomsReset) {
    using Step = MotionControlsTutorialScreen::State;
    ReachSetup();
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::Controls);
    Reach(State::Unlock);
    const auto screen = [] { return MenuManager::Instance->CurrentScreen(); };
    ASSERT_TRUE(RunUntil([&] { return screen() && screen()->IsSelectionActive(); }));
    const Vec3 hand = Worn().FedHandInWorld(Side::Left).Position;
    const Vec3 button = MiddleOf(dynamic_cast<ControlsTutorialIntro&>(*screen()).Buttons().GetDefaultChild());
    Worn().FeedHand(Side::Left, {hand, engine::LookRotation(button - hand)});
    RunFrames(2);
    Set(Side::Left, ControllerButton::Trigger, true);
    Set(Side::Left, ControllerButton::Trigger, false);
    MotionControlsTutorialScreen* tutorial = nullptr;
    ASSERT_TRUE(RunUntil([&] {
        tutorial = dynamic_cast<MotionControlsTutorialScreen*>(screen());
        return tutorial && tutorial->CurrentState() == Step::GrabBomb;
    }));

    Take(Side::Right, tutorial->MainMenu);
    Squeeze(Side::Right, false);
    Scene().CurrentRoom()->ResetRoom();
    RunSeconds(1);
    EXPECT_EQ(tutorial->CurrentState(), Step::GrabBomb);
    const auto marks = tutorial->TutorialText->GetComponentsInChildren<ChildTransparency>();
    ASSERT_EQ(marks.size(), 1u) << "only this step's button is marked";
    EXPECT_EQ(marks[0]->Transparency(), 1);
    Take(Side::Left, tutorial->Bomb);
    Move(Side::Left, engine::UP * 0.2f);
    const auto& wires = tutorial->Bomb->GetComponentInChildren<TutorialWireSetComponent>()->wires;
    Work(wires.at(0));
    EXPECT_TRUE(wires.at(0)->Snipped());
    EXPECT_EQ(tutorial->CurrentState(), Step::CutWire);
    Work(wires.at(2));
    ASSERT_EQ(tutorial->CurrentState(), Step::ResetRoomAndFinish);

    Set(Side::Left, ControllerButton::Menu, true);
    RunSeconds(1.5f);
    Work(tutorial->MainMenu->CurrentPage()->Owner().Find("ResetRoom")->GetComponent<Selectable>());
    EXPECT_TRUE(RunUntil([&] { return dynamic_cast<ControlsTutorialComplete*>(screen()); }));
    EXPECT_FALSE(Scene().CurrentRoom()->MainMenu);
}

INSTANTIATE_TEST_SUITE_P(, Hands, testing::Values("quest", "steamvr"),
                         [](const auto& device) { return std::string(device.param); });
INSTANTIATE_TEST_SUITE_P(, HandsWithMods, testing::Values("oculus"),
                         [](const auto& device) { return std::string(device.param); });

TEST_F(TableTest, TheTopsOfSteamVRControllersShowAsTheyComeClose) {
    AbstractPlatformUtil::SetInstance(Platforms::Create("steamvr"));
    ReachSetup();
    engine::SimulatedHeadset& headset = *engine::SimulatedHeadset::Current();
    const auto& hand = QvInputManager::Instance->MotionControls->Controllers.at(0);
    auto& top = *hand->GetComponent<QvSteamVRController>()->ControllerTop->GetComponent<engine::Renderer>();
    for (const auto& [distance, opacity] : {std::pair(0.05f, 0.1f), {0.175f, 0.05f}, {0.3f, 0}}) {
        headset.FedHand(Side::Left).Pose.Position =
            headset.FedHand(Side::Right).Pose.Position - engine::RIGHT * distance;
        RunFrames();
        EXPECT_NEAR(top.OwnMaterial().Colour.A, opacity, 1e-4f);
    }
}

}  // namespace
