#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "flow/states/UnlockState.h"
#include "flow/visuals/PulsingEmissive.h"
#include "input/ControlsTest.h"
#include "input/PlayerController.h"
#include "menus/diagrams/ControllerCallouts.h"
#include "menus/diagrams/ControlsDiagram.h"
#include "menus/diagrams/TutorialController.h"
#include "menus/dossier/DossierTitleMenuScreen.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuEntry.h"
#include "menus/hud/BackUI.h"
#include "menus/hud/BombRotationUI.h"
#include "menus/screens/LanguageScreen.h"
#include "menus/screens/MenuManager.h"
#include "menus/tutorials/ControlsTutorialCards.h"
#include "menus/tutorials/ControlsTutorialScreen.h"
#include "menus/tutorials/TouchControlsTutorialScreen.h"
#include "menus/widgets/ChildTransparency.h"
#include "modules/button/TutorialButtonComponent.h"
#include "modules/wires/TutorialWireSetComponent.h"
#include "platform/Platforms.h"
#include "platform/objects/TemplateOverride.h"
#include "progress/ProgressionManager.h"

using namespace game;
using namespace testing;

namespace {

/// The tutorial as the binder offers it, played through the same door as real devices.
template <class Screen>
class TutorialFixture : public ControlsTest {
protected:
    using Step = typename Screen::State;

    engine::Ptr<Screen> Tutorial;

    template <class Card>
    static Card& WaitFor() {
        Card* card = nullptr;
        const bool hasCome = RunUntil([&] {
            card = dynamic_cast<Card*>(MenuManager::Instance->CurrentScreen());
            return card && card->IsSelectionActive();
        });
        if (!hasCome) throw std::runtime_error("The screen never came");
        return *card;
    }

    /// Ends when the opening card's button is pressed.
    void Begin() {
        ReachSetup();
        Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::Controls);
        Reach(State::Unlock);
        Hold(PixelOf(WaitFor<ControlsTutorialIntro>().Buttons().GetDefaultChild()));
        Release();
    }

    /// Ends when the tutorial has entered, and waits to start.
    void Enter() {
        Begin();
        Tutorial = &WaitFor<Screen>();
    }

    void EnterAndWait() {
        Enter();
        Settle();
        ASSERT_EQ(Now(), Step::SelectBomb);
    }

    Step Now() const { return Tutorial->CurrentState(); }
    TutorialWireSetComponent& Wires() const {
        return *Tutorial->Bomb1->template GetComponentInChildren<TutorialWireSetComponent>();
    }
    TutorialButtonComponent& RedButton() const {
        return *Tutorial->Bomb2->template GetComponentInChildren<TutorialButtonComponent>();
    }
    static void Press(const engine::Component& button) {
        Click(engine::Canvas::ElementOf(button.Owner())->MiddleOnScreen());
    }
    static void ClickOn(const engine::Component& part) { Click(PixelOf(part.GetComponent<Selectable>())); }

    /// A finger takes the button that lies over it.
    void Cut(int index) const {
        const SnippableWire& wire = *Wires().wires.at(index);
        if (wire.TouchButton())
            Press(*wire.TouchButton());
        else
            ClickOn(wire);
    }

    void CutTheBlueWire() const {
        ClickOn(*Tutorial->Bomb1);
        ClickOn(Wires());
        Cut(0);
        EXPECT_EQ(Now(), Step::CutWire) << "another wire does not count";
        EXPECT_EQ(Wires().wires.at(2)->GetColor(), WireColor::blue);
        Cut(2);
    }

    /// All that the board says.
    std::string Said() const {
        std::string said;
        for (const auto* text : Tutorial->Owner().Find("Board")->template GetComponentsInChildren<engine::Text>())
            said += text->Content + "|";
        return said;
    }

    void ExpectTheEnd(const std::function<void(const Selectable*)>& press) {
        const ControlsTutorialComplete& card = WaitFor<ControlsTutorialComplete>();
        EXPECT_FALSE(Tutorial);
        press(card.Buttons().GetDefaultChild());
        Reach(State::Setup);
        EXPECT_TRUE(ProgressionManager::Instance().HasCompletedControlsTutorial());
        EXPECT_TRUE(ProgressionManager::Instance().HasBeatenMission("controlstutorial"));
    }
    static void ClickAt(const Selectable* node) { Click(PixelOf(node)); }
};

class Tutorials : public TutorialFixture<ControlsTutorialScreen> {
protected:
    static constexpr engine::Vec2 NOWHERE{200, 200};

    static void StepBack() { Click(NOWHERE, engine::MouseButton::Right); }
    static void Push(const engine::SharedDevice& pad, engine::PadControl control, float seconds) {
        pad->FeedButton(control, true);
        RunSeconds(seconds);
        pad->FeedButton(control, false);
        Settle();
    }

    std::string Marks() const {
        std::string names;
        for (const auto* part : Tutorial->GetComponentsInChildren<ChildTransparency>()) names += part->Name() + " ";
        return names;
    }
};

TEST_F(Tutorials, ShowNoMarksInTheirFirstPicture) {
    Begin();
    ASSERT_TRUE(
        RunUntil([this] { return (Tutorial = engine::World::FindComponent<ControlsTutorialScreen>()) != nullptr; }));
    EXPECT_EQ(Marks(), "");
}

TEST_F(Tutorials, LeadTheMouseThroughEveryStepAndADetour) {
    EnterAndWait();
    EXPECT_THAT(Said(), HasSubstr("pick it up"));
    EXPECT_FALSE(Tutorial->Bomb2->Owner().IsActiveSelf());
    CutTheBlueWire();
    EXPECT_EQ(Now(), Step::SelectNewBombA);
    EXPECT_EQ(Marks(), "Base Deselect ");
    StepBack();
    StepBack();
    EXPECT_EQ(Now(), Step::SelectNewBombB);
    EXPECT_EQ(Marks(), "Base ChangeSelection Select ");
    EXPECT_LT(glm::distance(Tutorial->Bomb1->Owner().Position(), Tutorial->Bomb1PlacementAnchor->Position()), 1e-3f);

    ClickOn(*Tutorial->Bomb2);
    ClickOn(*Tutorial->Bomb2WireModule);
    EXPECT_EQ(Now(), Step::PressButtonDeselectWires);
    StepBack();
    EXPECT_EQ(Now(), Step::PressButton);
    ClickOn(RedButton());
    ClickOn(*RedButton().button);
    EXPECT_EQ(Now(), Step::Rotate);
    EXPECT_EQ(Marks(), "Base Rotate ");

    Drag(NOWHERE, NOWHERE + engine::Vec2(0, 400), engine::MouseButton::Right);
    EXPECT_EQ(Now(), Step::Rotate) << "tilting is no turning";
    Drag(NOWHERE, NOWHERE + engine::Vec2(300, 0), engine::MouseButton::Right);
    EXPECT_EQ(Now(), Step::DeselectAndFinish);
    for (int i = 0; i < 2 && IsHeld(); ++i) StepBack();
    ExpectTheEnd(ClickAt);
}

TEST_F(Tutorials, FollowThePlayerToAGamepadAndLeadItThrough) {
    using enum engine::PadControl;
    EnterAndWait();
    const auto pad = Plug();
    Tap(pad, Action1);
    EXPECT_THAT(Said(), AllOf(HasSubstr("Press <b>A</b>"), Not(HasSubstr("lick"))));
    EXPECT_EQ(Marks(), "Base Select ");

    for (const auto control : {Action1, Action1, DPadDown, DPadDown, Action1, Action2, Action2}) Tap(pad, control);
    EXPECT_EQ(Now(), Step::SelectNewBombB);
    for (const auto control : {DPadRight, Action1, DPadRight, Action1, Action1}) Tap(pad, control);
    EXPECT_EQ(Now(), Step::Rotate);
    Push(pad, RightStickLeft, 0.5f);
    EXPECT_EQ(Now(), Step::DeselectAndFinish);
    for (int i = 0; i < 2 && IsHeld(); ++i) Tap(pad, Action2);
    ExpectTheEnd([&](const Selectable*) { Tap(pad, Action1); });
}

TEST_F(Tutorials, SkipPuttingDownForWhoeverHasDoneItAlready) {
    EnterAndWait();
    ClickOn(*Tutorial->Bomb1);
    ClickOn(Wires());
    Hold(PixelOf(Wires().wires.at(2)->GetComponent<Selectable>()));
    Release();
    PressEscape();
    PressEscape();
    EXPECT_EQ(Now(), Step::PlacingNewBomb);
    Settle();
    EXPECT_EQ(Now(), Step::SelectNewBombB);
    ClickOn(*Tutorial->Bomb2);
    EXPECT_EQ(Now(), Step::PressButton);
}

TEST_F(Tutorials, ParkTheHeldBombForTheDossierAndGiveItBackAsItWas) {
    using enum engine::PadControl;
    EnterAndWait();
    const auto pad = Plug();
    for (const auto control : {Action1, Action1, Action1, DPadDown}) Tap(pad, control);
    Push(pad, RightStickLeft, 0.1f);
    const engine::Quat turn = Tutorial->Bomb1->Owner().Rotation();
    const Selectable* wire = Selection().GetCurrentSelectable();

    Tap(pad, Start);
    ASSERT_TRUE(IsHeld());
    EXPECT_TRUE(Selection().GetCurrentFloatingHoldable()->GetComponent<MainMenu>());
    EXPECT_TRUE(dynamic_cast<MenuEntry&>(*Selection().GetCurrentSelectable()).Marker->IsActiveInHierarchy());
    EXPECT_EQ(MenuManager::Instance->CurrentScreen(), Tutorial) << "the dossier has a stack of its own";
    Tap(pad, Action2);
    EXPECT_EQ(engine::World::FindComponents<MenuManager>().size(), 1u);
    EXPECT_EQ(Selection().GetCurrentFloatingHoldable(), Tutorial->Bomb1->GetComponent<FloatingHoldable>());
    EXPECT_EQ(Selection().GetCurrentSelectable(), wire);
    EXPECT_LT(engine::Angle(Tutorial->Bomb1->Owner().Rotation(), turn), 1);

    for (const auto control : {DPadDown, Action1}) Tap(pad, control);
    EXPECT_EQ(Now(), Step::SelectNewBombA);
}

TEST_F(Tutorials, GoOnWhenTheSecondBombArrivesBehindTheDossier) {
    using enum engine::PadControl;
    EnterAndWait();
    const auto pad = Plug();
    for (const auto control : {Action1, Action1, Action1, DPadDown, DPadDown}) Tap(pad, control);
    for (const bool isDown : {true, false}) {
        pad->FeedButton(Action1, isDown);
        RunFrames(2);
    }
    Tap(pad, Start);
    Settle();
    EXPECT_EQ(Now(), Step::PlacingNewBomb);
    Tap(pad, Action2);
    EXPECT_EQ(Now(), Step::SelectNewBombA);
}

TEST_F(Tutorials, StartOnceTheDossierThatCameFirstIsPutAway) {
    Enter();
    PressEscape();
    Settle();
    EXPECT_EQ(Now(), Step::Waiting);
    PressEscape();
    Settle();
    ClickOn(*Tutorial->Bomb1);
    EXPECT_EQ(Now(), Step::CutWire);
}

TEST_F(Tutorials, StillStartAfterTheLanguagesHaveHiddenThemTooEarly) {
    Enter();
    PressEscape();
    RunFrames(3);
    const engine::Ptr dossier = engine::World::FindComponent<DossierTitleMenuScreen>();
    dossier->ParentMenuManager().TransitionToScreen(MenuManager::ScreenType::LanguageScreen,
                                                    MenuManager::TransitionType::Swap);
    EXPECT_FALSE(Tutorial->Owner().IsActiveSelf());
    Settle();
    ClickAt(engine::Ptr(engine::World::FindComponent<LanguageScreen>())->CancelButton);
    Settle();
    ClickOn(*Tutorial->Bomb1);
    EXPECT_EQ(Now(), Step::CutWire);
}

TEST_F(Tutorials, PointOutTheButtonsOnAControllerInTheHand) {
    engine::GameObject& remote = Make(R"({ "use": "diagrams/Remote" })");
    auto& pad = *Make(R"({ "use": "diagrams/TrackedPad" })").GetComponent<TrackedControllerHighlights>();
    engine::World::KeepAcrossScenes(remote);
    engine::World::KeepAcrossScenes(pad.Owner());
    ReachSetup();
    PlayerController::Current()->TutorialController = remote.GetComponent<TutorialController>();
    EnterAndWait();
    pad.SetScreen(Tutorial);
    const auto shown = [&] {
        RunFrames();
        std::string names;
        for (const auto* text : remote.GetComponentsInChildren<engine::Text>())
            names += text->Owner().Parent()->Name + " ";
        for (const auto* button : pad.GetComponentsInChildren<PulsingEmissive>())
            if (button->Pulsing()) names += button->Name() + " ";
        return names;
    };
    EXPECT_EQ(shown(), "TouchPadClick A ");
    CutTheBlueWire();
    EXPECT_EQ(shown(), "AppButtonPress B ");
    pad.SetScreen(nullptr);
    EXPECT_EQ(shown(), "AppButtonPress ");
}

TEST_F(Tutorials, FindTheRemoteOfAHeadsetByThemselves) {
    AbstractPlatformUtil::SetInstance(Platforms::Create("daydream"));
    ReachSetup();
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::Controls);
    Reach(State::Unlock);
    WaitFor<ControlsTutorialIntro>().Next();
    WaitFor<ControlsTutorialScreen>();
    Settle();
    const auto& callouts = *engine::Ptr(engine::World::FindComponent<DaydreamCallouts>());
    EXPECT_TRUE(callouts.TouchPadClick->IsActiveInHierarchy());
    EXPECT_FALSE(callouts.AppButton->IsActiveInHierarchy());
}

TEST_F(Tutorials, GoOnWithoutADiagramForADeviceThatHasNoDrawing) {
    EnterAndWait();
    Tutorial->DiagramFront->GraphicsTemplateOverride->PathToGamepadNonVRTemplate = "Lost";
    Tap(Plug(), engine::PadControl::Action1);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Lost")));
    EXPECT_EQ(Marks(), "");
    EXPECT_THAT(Said(), HasSubstr("Press <b>A</b>"));
}

class TouchTutorial : public TutorialFixture<TouchControlsTutorialScreen> {
protected:
    TouchTutorial() { UsePhone(); }

    static BackUI* Back() { return engine::World::FindComponent<BackUI>(); }
    static BombRotationUI* Arrows() { return engine::World::FindComponent<BombRotationUI>(); }
};

TEST_F(TouchTutorial, LeadsOneFingerThroughEveryStep) {
    EnterAndWait();
    EXPECT_FALSE(Back());
    CutTheBlueWire();
    ASSERT_TRUE(Back());
    EXPECT_FALSE(Arrows()) << "they come with the second bomb";
    Press(*Back()->Back);
    Press(*Back()->Back);
    EXPECT_EQ(Now(), Step::SelectNewBombB);

    ClickOn(*Tutorial->Bomb2);
    ASSERT_TRUE(Arrows());
    const auto placeOf = [](const engine::Component* arrow) {
        return engine::Canvas::ElementOf(arrow->Owner())->MiddleOnScreen();
    };
    const engine::Vec2 left = placeOf(Arrows()->LeftArrow), right = placeOf(Arrows()->RightArrow);
    EXPECT_NEAR(left.y, right.y, 1) << "they lie evenly round the bomb";
    EXPECT_NEAR((left.x + right.x) / 2, placeOf(Arrows()->UpArrow).x, 1);
    EXPECT_NEAR((left.x + right.x) / 2, PixelOf(Tutorial->Bomb2).x, 10);
    Press(*Arrows()->RightArrow);
    EXPECT_EQ(Now(), Step::Rotate) << "a quarter turn is not enough";
    Press(*Arrows()->RightArrow);
    EXPECT_EQ(Now(), Step::PressButton);

    ClickOn(*Tutorial->Bomb2WireModule);
    EXPECT_EQ(Now(), Step::PressButtonDeselectWires);
    EXPECT_FALSE(Arrows());
    Press(*Back()->Back);
    EXPECT_EQ(Now(), Step::PressButton);
    ClickOn(RedButton());
    ClickOn(*RedButton().button);
    EXPECT_EQ(Now(), Step::DeselectAndFinish);

    const engine::Ptr back = Back();
    Press(*back->Back);
    Press(*back->Back);
    ExpectTheEnd(ClickAt);
    EXPECT_FALSE(back);
}

}  // namespace
