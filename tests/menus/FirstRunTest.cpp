/*
 * Plays a first visit to the training hall through simulated input: overview, keypad, languages
 * and dossier, by mouse, keyboard, gamepad and touch. Begin brings the game to the setup room with
 * the controls tutorial done, and EnterHall returns to the setup state with the screens switched
 * on. From there the tests wait with OnTop for the screen they expect and press what is on it.
 * Progress, the current language state and the managers are shared objects, so what a test records
 * before EnterHall decides which screens come.
 */
#include <fcntl.h>
#include <sys/file.h>

#include "devtools/testing/LogChecker.h"
#include "engine/Application.h"
#include "engine/text/Text.h"
#include "flow/loading/LoadingManager.h"
#include "flow/loading/ShortCut.h"
#include "flow/rooms/Room.h"
#include "flow/visuals/FlashAndFadeVertAlpha.h"
#include "input/ControlsTest.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "menus/dossier/DossierTitleMenuScreen.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuEntry.h"
#include "menus/dossier/SetupMenuPage.h"
#include "menus/screens/LanguageScreen.h"
#include "menus/screens/LearnMoreScreen.h"
#include "menus/screens/MenuManager.h"
#include "menus/screens/VerificationScreen.h"
#include "menus/widgets/AnimatedPanel.h"
#include "menus/widgets/FadeOnOff.h"
#include "menus/widgets/TypewrittenText.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/files/FileUtilityHelper.h"
#include "platform/localization/LocalizationManager.h"
#include "progress/DemoManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/ProgressionManager.h"
#include "rules/RuleManager.h"
#include "support/Languages.h"

namespace first_run_test {

using namespace game;
using engine::Input;

/// The screens of the training hall, in a game of fourteen languages whose tutorial has been played.
class FirstRun : public ControlsTest {
protected:
    static constexpr const char* CODE = "738";

    // The languages and the platform have to be in place before Begin creates the
    // LocalizationManager. The desktop platform is told to verify the manual, since otherwise the
    // keypad tests would have no reason to meet a keypad.
    FirstRun() {
        for (const auto& [name, text] : MadeUpLanguages(FOURTEEN_LANGUAGES)) AddResource(name, text);
        AbstractPlatformUtil::SetInstance(std::make_unique<DesktopPlatformUtil>(/*verifiesManual=*/true));
    }

    // The order counts: the language is changed and the tutorial recorded only once the setup room
    // has been reached. A test that needs more progress records it after this and before
    // EnterHall.
    void Begin(const char* language = "en") {
        LocalizationManager::Create();
        ReachSetup();
        Localization::ChangeLanguageByLanguageCode(language, false);
        Progression().RecordHasCompletedControlsTutorial();
    }
    static void EnterHall() {
        // With SkipsScreens left on, the screens under test would be passed over on the way to the
        // setup room.
        ShortCut::SkipsScreens = false;
        Scene().ReturnToSetupState();
    }

    /// Waits until a screen of that class has the input.
    template <class Screen>
    static Screen& OnTop() {
        const auto top = [] {
            // The manager is looked up again on every try because it may not exist yet. The cast
            // gives null for another screen and also accepts derived classes, so
            // OnTop<LearnMoreScreen> is content with LearnMoreScreenNonVR.
            return MenuManager::Instance ? dynamic_cast<Screen*>(MenuManager::Instance->CurrentScreen()) : nullptr;
        };
        // Being the current screen is not enough: one that is still arriving does not take input,
        // and a press on it would be lost. Failure throws instead of using an expectation because
        // there is no screen to return a reference to.
        if (!RunUntil([&top] { return top() && top()->IsSelectionActive(); }, 10))
            throw std::runtime_error("The screen never came: " + engine::SimpleNameOf(typeid(Screen)));
        return *top();
    }
    static void Press(const Selectable* button) {
        Hold(PixelOf(button));
        Release();
    }
    // Enters the code by pressing keypad cells and then submits it. A '<' in the code presses the
    // cell that takes back the last digit.
    static void Type(std::string_view code) {
        // Maps a digit to its cell in a grid four cells wide: 1, 2, 3 are cells 0, 1, 2, the next
        // row begins at 4, and 0 is cell 13. Cell 14 takes back and cell 15 submits.
        constexpr std::array CELLS = {13, 0, 1, 2, 4, 5, 6, 8, 9, 10};
        const Selectable& keypad = OnTop<VerificationScreen>().Buttons();
        for (const char digit : code) Press(keypad.Children.at(digit == '<' ? 14 : CELLS.at(digit - '0')));
        Press(keypad.Children.at(15));
    }
    static void PressKey(engine::Key key) {
        Input::FeedKey(key, true);
        // Frames run after each half so that the key is seen going down and coming up separately.
        RunFrames();
        Input::FeedKey(key, false);
        RunFrames();
    }
    static ProgressionManager& Progression() { return ProgressionManager::Instance(); }
};

TEST_F(FirstRun, TheOverviewLeadsToTheKeypadAndTheRightCodeToTheSetupRoom) {
    Begin();
    EnterHall();
    auto& overview = OnTop<LearnMoreScreenNonVR>();
    const auto* back = overview.PreviousButton->GetComponent<Selectable>();
    // ClickTwice also shows that a hasty second click does not skip a panel: the three turns
    // counted below must end on the fourth panel.
    const auto turnCard = [&overview] { ClickTwice(PixelOf(overview.NextButton)); };  // the second click has no effect
    turnCard();
    Press(back);
    EXPECT_FALSE(back->IsSelectableAreaActive()) << "nothing comes before the first panel";
    // The step forward and back has returned to the first panel, so three turns reach the fourth
    // and last, where the button reads "Finish".
    for (int panel = 1; panel < 4; ++panel) turnCard();
    EXPECT_EQ(overview.NextButtonText->Content, "Finish");
    EXPECT_FALSE(Progression().HasWatchedGameOverview());
    Press(overview.NextButton);
    // The press has already finished the overview, so this repeats the call on a screen that is on
    // its way out. The keypad must still come next.
    overview.Finish();
    EXPECT_TRUE(Progression().HasBeatenMission("gameoverviewtutorial"));

    // Two digits are too few, and the mark for a wrong code must still be visible three seconds
    // later.
    Type("73");
    RunSeconds(3);
    EXPECT_TRUE(OnTop<VerificationScreen>().IncorrectBacking->Owner().IsActiveInHierarchy()) << "time to see it";
    EXPECT_FALSE(Progression().HasUnlockedCurrentBombClass());
    // The wrong entry has been cleared, so the first '<' finds nothing to take back. Then 7 and 4
    // are entered, '<' removes the 4, 3 and 8 complete "738", and the 5 is ignored as a fourth
    // digit.
    Type("<74<385");
    Reach(State::Setup);
    EXPECT_TRUE(Progression().HasUnlockedCurrentBombClass());
    EXPECT_FALSE(engine::World::FindComponent<MenuScreen>());
}

TEST_F(FirstRun, ACodeOfAnotherManualIsExplainedAndNoCodeIsLogged) {
    Begin();
    // With the overview recorded as watched, the hall opens on the keypad at once.
    Progression().RecordHasWatchedGameOverview();
    EnterHall();
    // Both codes are wrong but get different notices: 503 is known as the code of another
    // language's manual, while 999 is treated as an old one. Continue leads back to the keypad,
    // where the loop types the next code.
    for (const auto& [code, notice] : {std::pair("503", "OtherLanguageCode"), std::pair("999", "OldCode")}) {
        Type(code);
        auto& screen = OnTop<IncorrectLanguageCodeScreen>();
        EXPECT_EQ(screen.Name(), notice);
        Press(screen.ContinueButton);
    }
    Press(OnTop<VerificationScreen>().LearnMoreButton);
    // Opened from the keypad, the overview leads back there when it finishes.
    OnTop<LearnMoreScreen>().Finish();

    const auto& keypad = OnTop<VerificationScreen>();
    // The checker is made just before the code is typed, so the messages it gives belong to this
    // entry.
    const LogChecker log;
    // The digit row and the number pad are mixed on purpose; both have to feed the same entry,
    // 738.
    for (const engine::Key key : {engine::Key::Digit7, engine::Key::Keypad3, engine::Key::Digit8}) PressKey(key);
    PressKey(engine::Key::Return);
    EXPECT_FALSE(keypad.IsSelectionActive());
    EXPECT_THAT(log.Messages(), testing::Each(testing::Not(testing::ContainsRegex("code.*738"))));
    for (const Selectable* key : keypad.Buttons().Children) {
        // Cells of the grid may be empty, and those have no name to check.
        if (!key) continue;
        EXPECT_THAT(key->Name(), testing::Not(testing::ContainsRegex("[0-9]"))) << "the input logs names";
    }
    Reach(State::Setup);
}

TEST_F(FirstRun, AGamepadGoesThroughOverviewLanguagesAndKeypad) {
    using enum engine::PadControl;
    Begin();
    EnterHall();
    const auto pad = Plug();
    const auto tap = [&pad](std::initializer_list<engine::PadControl> buttons) {
        for (const auto button : buttons) Tap(pad, button);
    };
    OnTop<LearnMoreScreen>();
    tap({Action1, Action2});  // the first takes over from the mouse, and there is no way back
    // The first tap may or may not have turned a panel, so the loop stops as soon as the overview
    // counts as watched. A tap too many would land on the keypad.
    for (int panel = 0; panel < 4 && !Progression().HasWatchedGameOverview(); ++panel) tap({Action1});

    const auto& keypad = OnTop<VerificationScreen>();
    QvInputManager::Instance->Select(keypad.LanguagesButton);
    tap({Action1});
    OnTop<LanguageScreen>();
    // Goes one step into the list and chooses, then backs out twice: from the confirmation to the
    // list, and from the list to the keypad.
    tap({DPadRight, Action1});
    OnTop<LanguageConfirmScreen>();
    tap({Action2});
    OnTop<LanguageScreen>();
    tap({Action2});
    OnTop<VerificationScreen>();
    EXPECT_EQ(Selection().GetCurrentSelectable(), keypad.LanguagesButton) << "it is where it was left";

    // Cell 8 is the 7. Two up and two right lead over cells 4, 0 and 1 to cell 2, the 3; one left
    // and two down lead over 1 and 5 to cell 9, the 8.
    QvInputManager::Instance->Select(keypad.Buttons().Children.at(8));
    tap({Action1, DPadUp, DPadUp, DPadRight, DPadRight, Action1, DPadLeft, DPadDown, DPadDown, Action1});
    // From cell 9, down leads to 13 and two steps right to 15, which submits.
    tap({DPadDown, DPadRight, DPadRight, Action1});
    Reach(State::Setup);
}

TEST_F(FirstRun, ARightClickGoesBackFromEveryScreenThatBLeaves) {
    Begin();
    // The click goes to a fixed point rather than to a button, because the right button means
    // "back" wherever it is pressed.
    const auto goBack = [] { Click({640, 200}, engine::MouseButton::Right); };
    Progression().RecordHasWatchedGameOverview();
    EnterHall();
    Type("503");
    OnTop<IncorrectLanguageCodeScreen>();
    goBack();
    Type(CODE);
    ReachSetup();

    // The state is shared by all language screens. It has to say where the list was opened from
    // before the list comes, so that going back leads to the setup room.
    LanguageScreen::CurrentState = LanguageScreen::State::FromSetupRoom;
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::LanguageSelect);
    Press(OnTop<LanguageScreen>().LanguageSelectButtons[1]->Selectable);
    OnTop<LanguageConfirmScreen>();
    goBack();
    OnTop<LanguageScreen>();
    goBack();
    ReachSetup();

    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::GameOverview);
    OnTop<LearnMoreScreen>();
    goBack();
    ReachSetup();
}

TEST_F(FirstRun, AFingerPagesThroughTheOverviewAndTheLanguages) {
    // The phone has to be chosen before Begin starts the game on it.
    UsePhone();
    Begin();
    // These two stand before the overview in its section; with them beaten, finishing the overview
    // completes the section and unlocks "onestepup".
    for (const char* id : {"firsttime", "controlstutorial"}) Progression().RecordBeatMission(id);
    const int otherGame = open(engine::Application::PersistentDataPath.c_str(), O_RDONLY);
    // A flock belongs to the opened file, not to the process, so a lock taken through this
    // descriptor stands in the game's way just as one held by a second running game would.
    ASSERT_EQ(flock(otherGame, LOCK_EX), 0);
    FileUtilityHelper::LockDataFolder();
    EnterHall();
    const auto tap = [](const Selectable* button) {
        // The finger lands and lifts before Settle runs the game on, so even the shortest touch
        // has to count as a tap.
        Input::FeedTouch(0, OnScreen(PixelOf(button)), true);
        Input::FeedTouch(0, PixelOf(button), false);
        Settle();
    };
    const Selectable* next = OnTop<LearnMoreScreen>().NextButton;
    // Closing the only descriptor also releases the lock.
    close(otherGame);  // what it has left is joined on the way to the watch room
    // Three taps turn the panels and the fourth finishes on the last one.
    for (int panel = 0; panel < 4; ++panel) tap(next);
    ReachSetup();
    const auto& contents = *engine::World::FindComponent<BombBinder>()->MissionTableOfContentsPageManager;
    EXPECT_TRUE(contents.GetMissionEntry("onestepup")->IsUnlocked) << "the overview was the last of its section";

    LanguageScreen::CurrentState = LanguageScreen::State::FromSetupRoom;
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::LanguageSelect);
    tap(OnTop<LanguageScreen>().NextButton);
    // This is the second entry of the second page, as the list was paged on just before.
    tap(OnTop<LanguageScreen>().LanguageSelectButtons[1]->Selectable);
    tap(OnTop<LanguageConfirmScreen>().CancelButton);
    OnTop<LanguageScreen>();
    PressEscape();
    ReachSetup();
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::GameOverview);
    OnTop<LearnMoreScreen>();
    PressEscape();
    ReachSetup();
}

TEST_F(FirstRun, ADemoSkipsTheKeypad) {
    Begin();
    DemoManager::Instance().Settings.SkipVerificationFlow = true;
    EnterHall();
    OnTop<LearnMoreScreen>().Finish();
    Reach(State::Setup);
    EXPECT_TRUE(Progression().HasUnlockedCurrentBombClass());

    // Another class is recorded as the unlocked one, so the current class is locked again while
    // the overview stays watched. Even then no screen may be due, since the demo skips the keypad.
    Progression().RecordUnlockedBombClass("an earlier edition");
    EXPECT_FALSE(UnlockState::ScreensToShow()) << "also where the overview was seen before";
}

TEST_F(FirstRun, WhereTheManualIsNotSharedTheOverviewNamesNoShareButton) {
    Begin();
    // This setting makes the overview use the wording for a place where the manual is not shared.
    DemoManager::Instance().Settings.ShowRestartDemoLabels = true;
    EnterHall();
    EXPECT_THAT(OnTop<LearnMoreScreenNonVR>().ExpertsText->Content, testing::HasSubstr("They need the manual"));
}

TEST_F(FirstRun, ARightToLeftOverviewIsMirrored) {
    Begin("he");
    EnterHall();
    auto& overview = OnTop<LearnMoreScreenNonVR>();
    for (int panel = 0; panel < 3; ++panel) {
        // The next button must remain first among the buttons and selected on every panel;
        // mirroring changes where it stands, not its place in the order.
        ASSERT_EQ(overview.Buttons().Children.at(0), overview.NextButton);
        EXPECT_EQ(QvInputManager::Instance->GetCurrentSelectable(), overview.NextButton.Get());
        Click(PixelOf(overview.NextButton));
    }
    const auto xOf = [](const engine::Component& part) { return engine::VisibleBoundsOf(part.Owner())->Center.x; };
    EXPECT_LT(xOf(*overview.NextButton), xOf(*overview.PreviousButton));
    // After three clicks the fourth panel is in the middle and the third has gone off to the
    // right, the opposite of a left-to-right overview.
    EXPECT_NEAR(xOf(*overview.PlatformPanels()[3]), 0, 0.01f);
    EXPECT_GT(xOf(*overview.PlatformPanels()[2]), 0.5f);
}

TEST_F(FirstRun, ARightToLeftListOfLanguagesBeginsOnTheRight) {
    Begin("he");
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::LanguageSelect);
    const auto& list = OnTop<LanguageScreen>();
    const Selectable* first = list.LanguageSelectButtons.front()->Selectable;
    EXPECT_EQ(QvInputManager::Instance->GetCurrentSelectable(), first);
    // The neighbour is checked both ways: Left must find an entry, and that entry must also be
    // drawn further left.
    EXPECT_LT(PixelOf(first->GetSelectable(Direction::Left)).x, PixelOf(first).x);
    EXPECT_LT(PixelOf(list.NextButton).x, PixelOf(list.CancelButton).x);
}

TEST_F(FirstRun, WithoutASubmitKeyTheThirdDigitSubmits) {
    Begin();
    Progression().RecordHasWatchedGameOverview();
    EnterHall();
    auto& keypad = OnTop<VerificationScreen>();
    // The digits go straight to AddDigit and nothing submits them, so 738 can only be accepted if
    // the third digit does it.
    keypad.HasSubmitButton = false;
    for (const int digit : {7, 3, 8}) keypad.AddDigit(digit);
    Reach(State::Setup);
}

TEST_F(FirstRun, AHeadsetShowsAllPanelsAtOnce) {
    Begin("he");
    // The desktop game would make the flat overview. Giving its slot the headset's template brings
    // up the other screen without a headset; this has to happen after Begin, when the manager
    // exists, and before the screen is asked for.
    MenuManager::Instance->LearnMoreScreenNonVRTemplate = MenuManager::Instance->LearnMoreScreenVRTemplate;
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::GameOverview);
    auto& overview = OnTop<LearnMoreScreenVR>();
    EXPECT_GT(overview.Panels.front()->Forward().x, 0) << "it begins on the right";
    EXPECT_THAT(overview.NextButtonText->Content, testing::EndsWith("Finish"));
    // One press is enough, as there are no panels to turn. The overview was opened from the setup
    // room, so no keypad follows.
    Press(overview.NextButton);
    Reach(State::Setup);
}

TEST_F(FirstRun, TheDossierComesOverAScreenAndLeadsToTheLanguages) {
    Begin();
    EnterHall();
    // Waits for the overview first, so each call also proves that the visit before it led back
    // there. The return type is spelled out because a deduced one would copy the menu.
    const auto bringDossier = []() -> MainMenu& {
        OnTop<LearnMoreScreen>();
        PressEscape();
        MainMenu& menu = *OnTop<DossierTitleMenuScreen>().MainMenu;
        Settle();
        return menu;
    };
    // A negative limit means that all characters are shown, so the typing of the title is over.
    EXPECT_LT(bringDossier().TitleText->GetComponent<engine::Text>()->MaxVisibleCharacters, 0) << "it has been typed";
    PressEscape();

    Press(bringDossier().SetupMenuPage()->LanguageEntry);
    Press(OnTop<LanguageScreen>().CancelButton);
    EXPECT_FALSE(IsHeld());

    bringDossier();
    // Start on a gamepad plugged in only now closes the dossier just as Escape does.
    Tap(Plug(), engine::PadControl::Start);
    OnTop<LearnMoreScreen>();
    EXPECT_FALSE(engine::World::FindComponent<MainMenu>());
}

TEST_F(FirstRun, TheSetupRoomsDossierLeadsToTheLanguagesAndBack) {
    Begin();
    // The second visit shows that the dossier was put back properly and can be taken up again.
    for (int visit = 0; visit < 2; ++visit) {
        const MainMenu& menu = *Scene().CurrentRoom()->MainMenu;
        Click(PixelOf(menu.Selectable));
        Press(menu.SetupMenuPage()->LanguageEntry);
        Press(OnTop<LanguageScreen>().CancelButton);
        ReachSetup();
        EXPECT_FALSE(menu.IsOpen() || IsHeld());
    }
}

TEST_F(FirstRun, ALanguageFromTheSecondPageLeadsBackThroughTheTitle) {
    Begin();
    ShortCut::SkipsScreens = false;
    LanguageScreen::CurrentState = LanguageScreen::State::FromSetupRoom;
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::LanguageSelect);
    Press(OnTop<LanguageScreen>().CancelButton);
    ReachSetup();

    // The state is not set again here: the first visit, though cancelled, must leave it fit for a
    // second.
    Scene().EnterUnlockStateFromSetup(UnlockState::DisplayType::LanguageSelect);
    Press(OnTop<LanguageScreen>().LanguageSelectButtons.back()->Selectable);
    EXPECT_EQ(LanguageConfirmScreen::NextLanguageCode, "pl");
    Press(OnTop<LanguageConfirmScreen>().CancelButton);
    // "pl" was the last entry of the first page, so after cancelling there is a next page but no
    // previous one.
    ASSERT_FALSE(OnTop<LanguageScreen>().HasPrevPage());
    Press(OnTop<LanguageScreen>().NextButton);
    EXPECT_EQ(QvInputManager::Instance->GetCurrentSelectable(), OnTop<LanguageScreen>().PrevButton.Get());
    // The first pass cancels and the second confirms the same entry. The list is fetched anew each
    // time because the confirmation takes its place in between.
    for (const bool confirms : {false, true}) {
        auto& list = OnTop<LanguageScreen>();
        ASSERT_TRUE(list.HasPrevPage()) << "cancelling leads back to the page that was left";
        if (confirms) {
            // Only the second pass can check this, since its list was reached by cancelling: the
            // selection must be on the entry that had been chosen.
            EXPECT_EQ(QvInputManager::Instance->GetCurrentSelectable(), list.LanguageSelectButtons[1]->Selectable);
        }
        EXPECT_EQ(list.Buttons().Children.size(), 5u);
        Press(list.LanguageSelectButtons[1]->Selectable);
        auto& confirm = OnTop<LanguageConfirmScreen>();
        EXPECT_EQ(confirm.TextTitle->Content, "Manual version 14: sv");
        Press(confirms ? confirm.ContinueButton : confirm.CancelButton);
    }
    // Confirming loads the game again, so the settings and the rules are read only once the
    // loading has begun.
    ASSERT_TRUE(RunUntil([] { return engine::World::FindComponent<LoadingManager>(); }));
    EXPECT_EQ(PlayerSettingsManager::Instance().PlayerSettings().LanguageCode, "sv");
    EXPECT_EQ(RuleManager::Instance().GetManualVersion(), "14");
}

}  // namespace first_run_test
