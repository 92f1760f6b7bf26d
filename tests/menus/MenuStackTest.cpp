/*
 * Checks the stack of menu screens: how screens are pushed, replaced, swapped and popped, and what
 * a cleanup leaves behind. Show puts a new screen on the stack of one shared MenuManager and waits
 * for the transition to end. The returned engine::Ptr turns null when its screen is destroyed,
 * which lets the tests tell a hidden screen from one that is gone. Leaving and arriving take time,
 * so many checks depend on how long the game has run since the call.
 */
#include "engine/text/Text.h"
#include "input/QvInputManager.h"
#include "menus/screens/MenuManager.h"
#include "menus/screens/MenuScreen.h"
#include "support/GameTest.h"

namespace menu_stack_test {

using namespace game;
using Transition = MenuManager::TransitionType;

struct CountedScreen : MenuScreen {
    // Counts over the whole run of the program and is not reset, so a second test using this class
    // would have to compare with the value before.
    static inline int Leaves = 0;

    void LeaveScreen(Action onComplete, bool animated) override {
        ++Leaves;
        MenuScreen::LeaveScreen(std::move(onComplete), animated);
    }

    // Tells Boost.Describe of the base class; there are no members to describe.
    BOOST_DESCRIBE_CLASS(CountedScreen, (MenuScreen), (), (), ())
};

class MenuStack : public GameTest {
protected:
    MenuStack() { QvInputManager::Create(); }

    /// It takes half a second to come and to go, and its text is half clear.
    static engine::Ptr<MenuScreen> MakeScreen() {
        return Make(R"({"text": {"Colour": "#ffffff80"}, "components": [{"type": "MenuScreen"},
            {"type": "MenuAnimateInLocalRotation"}, {"type": "MenuAnimateOutLocalPositionDefaultEase"}]})")
            .GetComponent<MenuScreen>();
    }
    engine::Ptr<MenuScreen> Show(Transition transition) {
        const engine::Ptr screen = MakeScreen();
        bool isDone = false;
        menus.TransitionToScreen(screen, transition, [&isDone] { isDone = true; });
        // The flag is captured by reference, which works only because this waits for the callback
        // before returning. Two seconds are ample for one screen to go and another to come.
        EXPECT_TRUE(RunUntil([&isDone] { return isDone; }, 2));
        return screen;
    }
    static float AlphaOf(const MenuScreen& screen) { return screen.GetComponent<engine::Text>()->Colour.A; }

    // Made after GameTest's own constructor but before the body of MenuStack's, so the manager
    // exists before the QvInputManager does.
    MenuManager& menus = *Make(R"({"components": [{"type": "MenuManager", "StackTransparencySteps": [1, 0.5],
        "StackLocalPositionSteps": [[0, 0, 0], [0, 0, 1], [0, 0, 2]]}]})")
                              .GetComponent<MenuManager>();
};

TEST_F(MenuStack, ScreensStepBackUnderANewOneAndComeForwardAgain) {
    const auto first = Show(Transition::Swap), second = Show(Transition::PushToDepth);
    const auto third = Show(Transition::PushToDepth);
    // Two screens lie above the first, so it takes the third position step, z = 2. Only two
    // transparency steps exist, so the last applies: 0.5 of its own alpha of about 0.5 is 0.25.
    EXPECT_EQ(first->Owner().LocalPosition().z, 2);
    EXPECT_NEAR(AlphaOf(*first), 0.25f, 0.01f) << "the last step serves for every depth beyond it";
    EXPECT_FALSE(second->IsSelectionActive());
    EXPECT_TRUE(third->IsSelectionActive());

    EXPECT_EQ(menus.PopScreen(), third.Get());
    // The popped screen needs half a second to leave and the one below another half to come
    // forward. At 0.8 seconds the first is destroyed and the second still moving; at 1.2 both are
    // done.
    RunSeconds(0.8f);
    EXPECT_FALSE(third);
    EXPECT_FALSE(second->IsSelectionActive()) << "not before it has arrived";
    RunSeconds(0.4f);
    EXPECT_TRUE(second->IsSelectionActive());
    EXPECT_NEAR(AlphaOf(*second), 0.5f, 0.01f);
    EXPECT_EQ(first->DepthLevel, 1);
}

TEST_F(MenuStack, AReplacedScreenWaitsHiddenAndASwappedOneIsGone) {
    const auto first = Show(Transition::Swap), second = Show(Transition::PushAndReplace);
    Show(Transition::Swap);
    // Swapping destroys the screen it takes the place of. The one beneath had been replaced, so it
    // stays hidden until a pop brings it back.
    EXPECT_FALSE(second);
    EXPECT_FALSE(first->Owner().IsActiveSelf());
    menus.PopScreen();
    RunSeconds(0.6f);
    EXPECT_TRUE(first->Owner().IsActiveSelf() && first->IsSelectionActive());

    bool wasGone = false;
    // The callback runs once the stack is empty, so it can already ask for the current screen and
    // get null.
    menus.PopScreen([this, &wasGone] { wasGone = !menus.CurrentScreen(); });
    RunSeconds(0.6f);
    EXPECT_TRUE(wasGone);
    EXPECT_EQ(menus.PopScreen(), nullptr);
}

TEST_F(MenuStack, ATypeWithoutATemplateLeavesTheTopAsItIs) {
    const auto top = Show(Transition::Swap);
    EXPECT_EQ(menus.LoadScreen(MenuManager::ScreenType::SteamWorkshopBrowser), nullptr);
    // Swap would normally remove the top, so this also shows that nothing is taken away before the
    // new screen is known to exist.
    menus.TransitionToScreen(MenuManager::ScreenType::SteamWorkshopBrowser, Transition::Swap);
    RunSeconds(1);
    EXPECT_TRUE(top && top->IsSelectionActive());
}

TEST_F(MenuStack, TheLastScreenLeavesOnceAlsoWhenTheStackIsCleanedUpThen) {
    menus.TransitionToScreen(&engine::GameObject::Create("Last").AddComponent<CountedScreen>(), Transition::Swap);
    RunFrames(3);
    // The cleanup comes from inside the pop's own callback, when the screen has already been told
    // to leave; it must not be told a second time. This screen has no animations, so three frames
    // are enough.
    menus.PopScreen([this] { menus.Cleanup(); });
    RunFrames(3);
    EXPECT_EQ(CountedScreen::Leaves, 1);
}

TEST_F(MenuStack, NoScreenTurnsUpAfterACleanup) {
    for (const Transition transition : {Transition::Swap, Transition::PushToDepth, Transition::PushAndReplace}) {
        // The cleanup comes at once, or at 0.3 or 0.7 seconds, on either side of the half second a
        // screen takes to go or come.
        for (const float seconds : {0.0f, 0.3f, 0.7f}) {
            Show(Transition::Swap);
            menus.TransitionToScreen(MakeScreen(), transition);
            RunSeconds(seconds);
            menus.Cleanup();
            // Inactive screens are searched too, since a replaced one or one not yet shown would
            // otherwise go unnoticed.
            EXPECT_FALSE(engine::World::FindComponent<MenuScreen>(engine::Search::WithInactive));
            // The extra second gives any step of the interrupted transition that is still pending
            // time to bring a screen back.
            RunSeconds(1);
            EXPECT_EQ(menus.CurrentScreen(), nullptr);
        }
    }
}

}  // namespace menu_stack_test
