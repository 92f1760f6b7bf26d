#include <filesystem>

#include "engine/Application.h"
#include "engine/audio/Audio.h"
#include "engine/data/Resources.h"
#include "engine/localization/Localize.h"
#include "engine/text/Text.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/rooms/GameplayRoom.h"
#include "input/ControlsTest.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/RedactedStrip.h"
#include "menus/dossier/CommonMenuUtil.h"
#include "menus/dossier/CreditsMenuPage.h"
#include "menus/dossier/DemoMenuPage.h"
#include "menus/dossier/FreeplayVetosMenuPage.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuEntry.h"
#include "menus/dossier/OptionsMenuPage.h"
#include "menus/dossier/SetupMenuPage.h"
#include "menus/dossier/TextScroller.h"
#include "menus/widgets/TypewrittenText.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/services/AbstractServices.h"
#include "progress/DemoManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/RecordManager.h"
#include "progress/UserManager.h"
#include "progress/missions/MissionManager.h"
#include "progress/missions/MissionUtil.h"
#include "support/TestControls.h"

namespace {

using namespace game;
using engine::PadControl;
using testing::ElementsAre;
using testing::HasSubstr;

class Dossier : public ControlsTest {
protected:
    static MainMenu& Menu() { return *Scene().CurrentRoom()->MainMenu; }
    static MenuPage& Page() { return *Menu().CurrentPage(); }
    static PlayerSettings& Settings() { return PlayerSettingsManager::Instance().PlayerSettings(); }
    static engine::Text& Title() { return *Menu().TitleText->GetComponent<engine::Text>(); }

    static MenuEntry& Entry(std::string_view path) {
        return engine::Ptr(Page().Owner().Find(path))->NeedComponent<MenuEntry>();
    }
    static std::vector<std::string> Lines(const MenuPage& page = Page()) {
        std::vector<std::string> names;
        for (const Selectable* cell : page.Node().Children) names.push_back(cell ? cell->Name() : "-");
        return names;
    }
    static void Open() {
        PressEscape();
        Settle();
        ASSERT_TRUE(Menu().IsOpen());
    }
    /// Points at each entry in turn, and presses it.
    static void Press(std::initializer_list<std::string_view> paths) {
        for (const std::string_view path : paths) {
            Hold(PixelOf(&Entry(path)));
            Release();
            RunSeconds(0.8f);
        }
    }

    /// What has been written to that file since the last call, if anything.
    std::string TakeFile(const char* name = PlayerSettingsManager::PLAYER_SETTINGS_PATH) const {
        const auto file = engine::Application::PersistentDataPath / name;
        const std::string written = engine::ReadFile(file).value_or("");
        std::filesystem::remove(file);
        return written;
    }
    /// For the dossiers that are made from now on.
    void UseDemoSettings(const DemoSettings& settings) {
        ReachSetup();
        DemoManager::Instance().Settings = settings;
    }
};

TEST_F(Dossier, EscapeStepsBackAndThenBringsItWhileTheTimerRuns) {
    Begin();
    Click(PixelOf(BombNode()));
    PressEscape();
    Settle();
    EXPECT_FALSE(IsHeld());

    const float left = Round().GetTimeRemaining();
    PressEscape();
    EXPECT_EQ(Title().MaxVisibleCharacters, 0) << "the title waits for the cover";
    Settle();
    EXPECT_EQ(Title().Content, "Menu");
    EXPECT_LT(Title().MaxVisibleCharacters, 0);
    EXPECT_LT(Round().GetTimeRemaining(), left - 1);
    EXPECT_THAT(Lines(), ElementsAre("Options", "ReturnToSetupRoom"));

    Press({"Options"});
    EXPECT_THAT(Lines(), ElementsAre("Sound", "Accessibility", "Credits", "Back"));
    Press({"Sound", "Back"});
    EXPECT_EQ(Title().Content, "Options");
    PressEscape();
    EXPECT_EQ(Title().Content, "Menu");
    PressEscape();
    Settle();
    EXPECT_FALSE(Menu().IsOpen() || IsHeld());
    EXPECT_FALSE(Page().Owner().IsActiveSelf());
}

TEST_F(Dossier, APadBringsItFromAModuleAndFindsItsWayBack) {
    Begin();
    const engine::SharedDevice pad = Plug();
    const auto push = [&pad](std::initializer_list<PadControl> controls) {
        for (const PadControl control : controls) Tap(pad, control);
        return Selection().GetCurrentSelectable()->Name();
    };
    using enum PadControl;
    push({Action1, Action1, Action1});
    EXPECT_EQ(push({Start}), "Options");
    EXPECT_TRUE(Entry("Options").Marker->IsActiveSelf());
    EXPECT_EQ(push({Action1, Action1, DPadRight, DPadDown}), "Plus");
    EXPECT_EQ(push({DPadDown}), "Back");
    EXPECT_EQ(push({DPadLeft}), "Back");
    EXPECT_EQ(push({Action1}), "Sound") << "the entry that opened the page";
    EXPECT_TRUE(Entry("Sound").Marker->IsActiveSelf());
    EXPECT_EQ(push({Action1}), "Minus") << "a page begins at its first entry again";
    EXPECT_FALSE(Entry("Back").Marker->IsActiveSelf());

    push({Action2, Action2, Start});
    EXPECT_FALSE(IsHeld());
    push({DPadRight, Action1});
    EXPECT_EQ(Selection().GetCurrentFloatingHoldable(), Bomb().GetComponent<FloatingHoldable>());
}

TEST_F(Dossier, LeavingARoundKeepsItsRecordIncomplete) {
    Begin();
    const auto record = RecordManager::Instance().GetCurrentRecord();
    Open();
    Press({"ReturnToSetupRoom"});
    Reach(State::Setup);
    EXPECT_EQ(record->Result, GameResultEnum::Incomplete);
}

TEST_F(Dossier, InTheSetupRoomItOpensAllMissionsAndQuits) {
    ReachSetup();
    Settle();
    Open();
    const auto blackedOutLines = [] {
        const auto strips = engine::World::FindComponent<BombBinder>()->GetComponentsInChildren<RedactedStrip>(
            engine::Search::WithInactive);
        return std::ranges::count_if(strips, [](const RedactedStrip* strip) { return strip->Owner().IsActiveSelf(); });
    };
    EXPECT_GT(blackedOutLines(), 0);
    Press({"Options", "Accessibility", "UnlockAllMissions", "Back", "Back"});
    EXPECT_EQ(blackedOutLines(), 0);
    EXPECT_THAT(TakeFile(), HasSubstr("<UnlockAllMissions>true<"));
    Press({"QuitGame"});
    EXPECT_TRUE(engine::Application::IsQuitting());
}

TEST_F(Dossier, WithNothingButOptionsToOfferItOpensOnThem) {
    struct Kiosk : DesktopPlatformUtil {
        bool ShowQuitButton() const override { return false; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Kiosk>());
    SetupMenuPage::DisableLanguageSelectionOnNextInitialize = true;
    ReachSetup();
    EXPECT_EQ(Menu().PageToShowOnPickup, MenuPageEnum::OptionsMenu);
    EXPECT_FALSE(SetupMenuPage::DisableLanguageSelectionOnNextInitialize);
}

TEST_F(Dossier, ARoundThatIsOverCannotBeLeft) {
    Begin();
    Open();
    for (BombComponent* module : Bomb().BombComponents)
        if (module->IsSolvable) module->HandlePass();
    Press({"ReturnToSetupRoom", "Options", "Back"});
    EXPECT_THAT(Lines(), ElementsAre("Options"));
    Reach(State::PostGame);
}

TEST_F(Dossier, ADemonstrationThatIsOverShowsItsResultsFirst) {
    UseDemoSettings({.ShowRestartDemoLabels = true});
    Begin();
    Open();
    for (BombComponent* module : Bomb().BombComponents)
        if (module->IsSolvable) module->HandlePass();
    Press({"RestartDemo"});
    Reach(State::PostGame);
}

TEST_F(Dossier, APlatformWithProfilesChangesThemAtTheTitle) {
    struct Shared : DesktopPlatformUtil {
        bool ShowChangeUserInDossierMenu() const override { return true; }
    };
    AbstractPlatformUtil::SetInstance(std::make_unique<Shared>());
    ReachSetup();
    Settle();
    Open();
    const engine::Ptr scene = &Scene();
    Press({"ChangeProfile/Change"});
    EXPECT_TRUE(RunUntil([&scene] { return !scene; }));
}

TEST_F(Dossier, ResettingTheRoomLaysItBack) {
    Begin();
    const engine::Vec3 place = Menu().Owner().Position();
    Open();
    CommonMenuUtil::ResetRoom();
    EXPECT_FALSE(Menu().IsOpen());
    EXPECT_LT(glm::distance(Menu().Owner().Position(), place), 1e-3f);
}

TEST_F(Dossier, ItsSetupPageCanRecentreAndLeaveForTheMods) {
    ReachSetup();
    Settle();
    Menu().SetupMenuPage()->ResetOrientation();
    EXPECT_FALSE(ScreenFaderUtil::CosmeticFader().IsFading()) << "only a headset is recentred";
    Menu().SetupMenuPage()->GoToModManagerState();
    EXPECT_EQ(Scene().CurrentState(), State::Transitioning);
}

TEST_F(Dossier, AnEntryTakesAPushToTheSideOnceAndLetsTheSelectionMoveOn) {
    Begin();
    Open();
    Press({"Options", "Credits"});
    // The second has an interactive part, which is asked first.
    for (MenuEntry* entry : {&Page().AddEntry("Plain", "General/menu_back", [] { return false; }), &Entry("Toggle")}) {
        std::string pushes;
        entry->OnLeft.Add([&pushes] { pushes += 'L'; });
        entry->OnRight.Add([&pushes] { pushes += 'R'; });
        for (const Direction direction : {Direction::Left, Direction::Up, Direction::Right})
            EXPECT_FALSE(entry->HandleDirection(direction));
        EXPECT_EQ(pushes, "LR") << entry->Name();
    }
}

TEST_F(Dossier, AVolumeIsHeardAtOnceAndSavedWhenThePageIsLeft) {
    Begin();
    Open();
    TakeFile();
    Press({"Options", "Sound", "Back"});
    EXPECT_EQ(TakeFile(), "") << "nothing has changed";

    Press({"Sound", "Music/Plus", "Back"});
    EXPECT_THAT(TakeFile(), HasSubstr("<MusicVolume>100<")) << "a press at the limit counts";

    Press({"Sound", "Music/Minus", "Sfx/Minus", "Sfx/Minus", "Sfx/Minus", "Sfx/Plus"});
    EXPECT_FLOAT_EQ(engine::Audio::MasterVolume, 0.8f);
    EXPECT_EQ(Page().Owner().Find("Music/Value")->GetComponent<engine::Text>()->Content, "90%");
    EXPECT_EQ(TakeFile(), "");
    Press({"Back"});
    EXPECT_THAT(TakeFile(), testing::AllOf(HasSubstr("<MusicVolume>90<"), HasSubstr("<SFXVolume>80<")));
}

TEST_F(Dossier, TellsWhatTheDossierOfAnotherRoomHasSet) {
    Begin();
    Settings().MusicVolume = 40;
    Settings().AccessibilitySettings.UnlockAllMissions = true;
    Open();
    Press({"Options", "Sound"});
    EXPECT_EQ(Page().Owner().Find("Music/Value")->GetComponent<engine::Text>()->Content, "40%");
    Press({"Back", "Accessibility"});
    EXPECT_THAT(Entry("UnlockAllMissions").EntryText->Content, HasSubstr(": yes"));
}

TEST_F(Dossier, AChangeOnAPageThatIsNeverLeftIsSavedAllTheSame) {
    Begin();
    const std::pair<const char*, std::function<void()>> interruptions[] = {
        {"let go", [] { Selection().LetGo(); }},
        {"background", [] { engine::Application::OnPause(true), engine::Application::OnPause(false); }},
        {"quitting", [] { engine::Application::OnQuitting(); }},
        {"destroyed", [] { engine::Destroy(&Menu().Owner()), RunFrames(); }},
    };
    Open();
    Press({"Options", "Sound"});
    for (const auto& [name, interrupt] : interruptions) {
        TakeFile();
        Entry("Music/Minus").HandleInteract();
        const int volume = Settings().MusicVolume;
        interrupt();
        EXPECT_THAT(TakeFile(), HasSubstr(fmt::format("<MusicVolume>{}<", volume))) << name;
    }
}

TEST_F(Dossier, VetoesStepThroughTheKindsThatNoOtherSlotHolds) {
    using enum ComponentTypeEnum;
    std::array kinds = MissionUtil::SOLVABLE_KINDS;
    std::ranges::sort(kinds, {}, &MissionUtil::GetLocalizedModuleName);
    const ComponentTypeEnum first = kinds[0], second = kinds[1];
    const ComponentTypeEnum thirdLast = kinds.end()[-3], secondLast = kinds.end()[-2], last = kinds.back();

    Begin();
    Open();
    Press({"Options", "Accessibility", "FreeplayVetos", "Veto0/Plus", "Veto1/Plus", "Veto2/Minus"});
    auto& vetoes = Settings().AccessibilitySettings.AccessibilityVeto;
    EXPECT_THAT(vetoes, ElementsAre(first, second, Empty));
    EXPECT_EQ(Page().Owner().Find("Veto0/Value")->GetComponent<engine::Text>()->Content,
              MissionUtil::GetLocalizedModuleName(first));

    using enum FreeplayVetosMenuPage::CycleDirection;
    const struct {
        std::vector<ComponentTypeEnum> Slots;
        FreeplayVetosMenuPage::CycleDirection Direction;
        ComponentTypeEnum Then;
    } cases[] = {
        {{second, first, Empty}, Backward, Empty},           {{last, Empty, Empty}, Forward, last},
        {{thirdLast, last, secondLast}, Forward, thirdLast}, {{NeedyKnob, Empty, Empty}, Forward, Empty},
        {{NeedyKnob, Empty, Empty}, Backward, NeedyKnob},
    };
    for (const auto& each : cases) {
        vetoes = each.Slots;
        EXPECT_EQ(dynamic_cast<FreeplayVetosMenuPage&>(Page()).CycleVeto(0, each.Direction), each.Then);
    }

    vetoes = {Maze};
    Press({"Back"});
    PlayerSettingsManager::Instance().Initialize();
    EXPECT_THAT(vetoes, ElementsAre(Maze, Empty, Empty)) << "a file with fewer slots is filled up";
}

TEST_F(Dossier, LiesOpenInViewFromSideToSideLikeTheBinder) {
    ReachSetup();
    const engine::Ptr binder = engine::World::FindComponent<BombBinder>();
    const std::tuple<Selectable*, const char*, const char*> books[] = {
        {Menu().Selectable, "Body/Cover", "Body/Sheet"},
        {binder->GetComponent<Selectable>(), "Body/Spine/Cover", "Body/Sheets"}};
    for (const auto& [width, height] : {std::pair(1024, 768), std::pair(1280, 720), std::pair(2560, 1080)})
        for (const auto& [book, left, right] : books) {
            SCOPED_TRACE(fmt::format("{} in {} x {}", book->Name(), width, height));
            engine::Screen::SetSize(width, height);
            RunFrames();
            Click(PixelOf(book));
            ASSERT_TRUE(IsHeld());
            const auto edge = [&book = *book](const char* part, float side) {
                const auto& mesh = engine::Ptr(book.Owner().Find(part))->NeedComponent<engine::Renderer>();
                const engine::Bounds bounds = mesh.Bounds();
                return engine::Camera::Main()
                    ->WorldToViewportPoint(bounds.Center + bounds.Size * side * engine::RIGHT)
                    .x;
            };
            EXPECT_GT(edge(left, -0.5f), -0.005f);
            EXPECT_LT(edge(right, 0.5f), 1);
            PressEscape();
            Settle();
        }
}

TEST_F(Dossier, OneFingerWorksItsOwnSwitches) {
    UsePhone();
    engine::Screen::SetSize(2340, 1080);
    Begin();
    Click(PixelOf(Menu().Selectable));
    Press({"Options"});
    EXPECT_THAT(Lines(), ElementsAre("Sound", "ShowScanline", "ShowRotationUI", "Accessibility", "Credits", "Back"));
    // On a screen 64 mm high, a finger needs 7 mm.
    const float apart = PixelOf(&Entry("Credits")).y - PixelOf(&Entry("Back")).y;
    EXPECT_GE(apart / engine::Screen::Size().y * 64, 7);
    EXPECT_TRUE(Entry("Back").Underline->IsActiveSelf());
    // The whole folder is in view nevertheless.
    const auto& cover = Menu().Cover->NeedComponent<engine::Renderer>();
    for (const float end : {-0.5f, 0.5f}) {
        const engine::Bounds bounds = cover.LocalBounds();
        const engine::Vec3 edge = cover.Owner().TransformPoint(bounds.Center + bounds.Size * end * engine::FORWARD);
        EXPECT_NEAR(engine::Camera::Main()->WorldToViewportPoint(edge).y, 0.5f, 0.5f);
    }

    Press({"ShowScanline", "ShowRotationUI"});
    EXPECT_EQ(Entry("ShowScanline").EntryText->Content, "Tap hints: off");
    PressEscape();
    EXPECT_THAT(TakeFile(), testing::AllOf(HasSubstr("<ShowScanline>false<"), HasSubstr("<ShowRotationUI>false<")));
    PressEscape();
    Settle();
    EXPECT_FALSE(IsHeld());
    Open();
}

TEST_F(Dossier, ADemonstrationHasItsOwnPageAndStartsAgain) {
    UseDemoSettings({.ShowDemoSettingsMenu = true, .ShowRestartDemoLabels = true});
    Begin();
    Open();
    EXPECT_THAT(Lines(), ElementsAre("Options", "DemoOptions", "RestartDemo"));
    EXPECT_THAT(Lines(*Menu().SetupMenuPage()), testing::IsSupersetOf({"DemoOptions", "RestartDemo"}));
    Press({"DemoOptions", "DisableAlarmClock", "ShowPostGameAnimation"});
    auto& page = dynamic_cast<DemoMenuPage&>(Page());
    page.ToggleForgetLastGameSettings();
    page.ToggleShowDemoInstructions();
    page.CycleCustomToC();
    Press({"Back"});
    const std::string file = TakeFile(DemoManager::DEMO_SETTINGS_PATH);
    for (const char* line : {"<DisableAlarmClockSound>true<", "<ShowPostGameAnimation>false<", "<CustomToC>Conference<",
                             "<ForgetLastGameSettings>true<", "<ShouldShowDemoInstruction>true<"})
        EXPECT_THAT(file, HasSubstr(line));
    Press({"RestartDemo"});
    Reach(State::Setup);
}

TEST_F(Dossier, LeaderboardsCanBeSwitchedOffWhereThereAreAny) {
    struct RankingServices : AbstractServices {
        bool LeaderboardsSupported() const override { return true; }
    };
    AbstractServices::SetInstance(std::make_unique<RankingServices>());
    Begin();
    Open();
    Press({"Options", "ShowLeaderboards"});
    EXPECT_THAT(Entry("ShowLeaderboards").EntryText->Content, HasSubstr("Leaderboards"));
    Press({"Back"});
    EXPECT_THAT(TakeFile(), HasSubstr("<ShowLeaderBoards>false<"));
}

TEST_F(Dossier, SwitchesWithoutAnEntryWorkToo) {
    Begin();
    auto& page = dynamic_cast<OptionsMenuPage&>(*Menu().Page(MenuPageEnum::OptionsMenu));
    page.ShowLeaderboards();
    page.ToggleVibration();
    page.ToggleTouchpadInvert();
    page.StreamMirror();
    page.SavePendingChange();
    const std::string file = TakeFile();
    for (const char* line : {"<ShowLeaderBoards>false<", "<RumbleEnabled>false<", "<TouchpadInvert>true<",
                             "<SecondScreenMode>MirroredVR<"})
        EXPECT_THAT(file, HasSubstr(line));
}

TEST_F(Dossier, LinesOfEveryKindShareAColumnAndAGrid) {
    Begin();
    MenuPage& page = *Menu().Page(MenuPageEnum::GraphicsMenu);
    const auto stay = [] { return false; };
    UserManager::Instance()->ChangeUser(User{.Name = "Ada", .ProfilePic = nullptr});
    MenuEntry& stepped = page.AddPlusMinusEntry("Stepped", "", "ModuleName/Maze", stay, stay);
    MenuEntry& hidden = page.AddEntry("Hidden", "", stay, "unseen");
    MenuEntryCurrentProfile& profile = page.AddCurrentProfileEntry("Profile", stay);
    hidden.IsHidden = true;
    page.RefreshLayout();
    page.Owner().SetActive(true);

    const float anchor = Menu().EntryAnchor->LocalPosition().z;
    EXPECT_THAT(Lines(page), ElementsAre("Minus", "Plus", "Change", "-"));
    EXPECT_FALSE(hidden.Owner().IsActiveSelf());
    EXPECT_NEAR(anchor - stepped.Owner().LocalPosition().z, 0.03f + 0.0225f, 1e-5f);
    EXPECT_NEAR(anchor - profile.Owner().LocalPosition().z, 0.03f + 0.045f + 0.0275f, 1e-5f);
    EXPECT_EQ(profile.ProfileName->Content, "Ada");

    for (int more = 0; more < 5; ++more) page.AddEntry("More", "General/menu_back", stay);
    page.RefreshLayout();
    EXPECT_NEAR(anchor - stepped.Owner().LocalPosition().z, 0.0225f, 1e-5f) << "a long column leaves no gap";
}

TEST_F(Dossier, TheCreditsRollByThemselvesAndByTheStick) {
    Begin();
    Open();
    Press({"Options", "Credits"});
    const auto& page = dynamic_cast<CreditsMenuPage&>(Page());
    const auto rolledInASecond = [&page] {
        const float before = page.TextScroller->Text->Offset.y;
        RunSeconds(1);
        return page.TextScroller->Text->Offset.y - before;
    };
    EXPECT_THAT(page.CreditsText->Content,
                testing::AllOf(HasSubstr("the Vantorel team"), testing::Not(HasSubstr("["))));
    EXPECT_NEAR(rolledInASecond(), 0.05f, 0.002f);

    Press({"Toggle"});
    EXPECT_EQ(Title().Content, "Licenses");
    EXPECT_FALSE(page.CreditsText->Owner().IsActiveSelf());
    EXPECT_NEAR(rolledInASecond(), 0.07f, 0.002f);

    const engine::SharedDevice pad = Plug();
    Tap(pad, PadControl::Action2);
    pad->FeedLeftStick({0, -1});
    EXPECT_GT(rolledInASecond(), 1) << "back past the top is the end";
    pad->FeedLeftStick({0, 0});
    EXPECT_NEAR(rolledInASecond(), 0, 0.01f);
    EXPECT_NEAR(rolledInASecond(), 0.07f, 0.003f);
}

TEST_F(Dossier, TheLicencesNameEveryFont) {
    const std::string licences = engine::Resources::Read("credits/licences.txt");
    for (const std::string& file : engine::Resources::List("fonts", ".txt")) {
        const std::string font = std::filesystem::path(file).stem().string().substr(std::size("LICENSE"));
        std::string squeezed = licences;
        std::erase(squeezed, ' ');
        EXPECT_THAT(squeezed, HasSubstr("<b>" + font + "</b>"));
    }
}

using DossierInAHand = GameTest;

TEST_F(DossierInAHand, OpensWhereItWasLeftAndGoesBackWithoutASelection) {
    MakeTestInput(ControlType::Motion);
    MainMenu& menu = *engine::Instantiate(engine::Templates::Get("dossier/Dossier")).GetComponent<MainMenu>();
    const auto touch = [&menu](const char* name) {
        Selectable& entry = *engine::Ptr(menu.CurrentPage()->Owner().Find(name))->GetComponent<Selectable>();
        EXPECT_TRUE(entry.IsSelectableAreaActive()) << name;
        entry.HandleInteract();
    };
    menu.Selectable->HandleInteract();
    EXPECT_TRUE(menu.CurrentPage()->Owner().Find("ResetRoom"));
    touch("Options");
    RunSeconds(1);

    menu.FloatingHoldable->Reset();
    EXPECT_FALSE(menu.IsOpen() || menu.CurrentPage()->Owner().IsActiveSelf()) << "nothing shows through the cover";
    menu.Selectable->HandleInteract();
    EXPECT_EQ(menu.CurrentPage(), menu.Page(MenuPageEnum::OptionsMenu));
    EXPECT_LT(menu.TitleText->GetComponent<engine::Text>()->MaxVisibleCharacters, 0) << "it is not typed again";
    touch("Back");
    EXPECT_EQ(menu.CurrentPage(), menu.SetupMenuPage());
}

TEST_F(DossierInAHand, TellsWhatHasBeenSetWhileItWasShut) {
    MakeTestInput(ControlType::Motion);
    MainMenu& menu = *engine::Instantiate(engine::Templates::Get("dossier/Dossier")).GetComponent<MainMenu>();
    menu.Selectable->HandleInteract();
    menu.PushMenuPage(MenuPageEnum::AccessibilityMenu, 0);
    menu.FloatingHoldable->Reset();
    PlayerSettingsManager::Instance().PlayerSettings().AccessibilitySettings.UnlockAllMissions = true;
    menu.Selectable->HandleInteract();
    const auto* entry = menu.CurrentPage()->Owner().Find("UnlockAllMissions")->GetComponent<MenuEntry>();
    EXPECT_THAT(entry->EntryText->Content, HasSubstr(": yes"));
}

using CreditsText = GameTest;

TEST_F(CreditsText, KeepsThePassagesOfItsPlatform) {
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    constexpr std::string_view TAGGED =
        "<oculus>o\n</oculus>\r\n\n<mobile>m</mobile><daydream>d</daydream>\n<b>all</b>";
    const std::tuple<AbstractPlatformUtil::PlatformSubtypeEnum, std::string_view, std::string_view> cases[] = {
        {OculusQuest, TAGGED, "o\n\r\n\n<b>all</b>"},
        {Daydream, TAGGED, "md\n<b>all</b>"},
        {NotApplicable, TAGGED, "m<b>all</b>"},
        {NotApplicable, "<pc>a<xbox>b</xbox>c</pc>", "c</pc>"},
        {NotApplicable, "<pc>never closed <PC>x</PC> <pc", "<pc>never closed <PC>x</PC> <pc"},
    };
    for (const auto& [subtype, text, left] : cases) {
        AbstractPlatformUtil::Instance().PlatformSubtype = subtype;
        EXPECT_EQ(CreditsMenuPage::RemovePlatformSpecificText(text), left);
    }
}

TEST_F(CreditsText, TakesSectionTitlesLiterally) {
    EXPECT_EQ(CreditsMenuPage::LocalizeSectionTitles("[ModuleName/Maze] [a\nb] [ModuleName/Maze][ModuleName/Maz.] ["),
              "Maze [a\nb] Maze[ModuleName/Maz.] [");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("No translation for credits term ModuleName/Maz.")));
}

using Typewriter = GameTest;

TEST_F(Typewriter, TypesALetterAtATimeAndOnlyOnceAtATime) {
    engine::GameObject& object = Make(R"({ "text": {}, "term": "ModuleName/Keypad",
        "components": [ { "type": "TypewrittenText", "LetterDuration": 0.5, "MaxRandomDurationModifier": 0 } ] })");
    auto& typewriter = *object.GetComponent<TypewrittenText>();
    const auto& text = *object.GetComponent<engine::Text>();
    EXPECT_EQ(text.MaxVisibleCharacters, 0);
    EXPECT_FLOAT_EQ(typewriter.TypeText(0), 3);
    RunSeconds(1.2f);
    EXPECT_EQ(text.MaxVisibleCharacters, 3);

    typewriter.TypeText(1);
    RunSeconds(0.9f);
    EXPECT_EQ(text.MaxVisibleCharacters, 0) << "the first typing has stopped";
    RunSeconds(0.2f);
    typewriter.SetFullText("Äh");
    RunSeconds(1);
    EXPECT_EQ(text.Content.substr(0, text.MaxVisibleCharacters), "K");
    EXPECT_FLOAT_EQ(typewriter.TypeText(0), 1);

    typewriter.ImmediatelyShowText();
    object.GetComponent<engine::Localize>()->SetTerm("No/such");
    EXPECT_EQ(text.Content, "No/such");
    EXPECT_LT(text.MaxVisibleCharacters, 0) << "a text that was whole is replaced whole";
}

}  // namespace
