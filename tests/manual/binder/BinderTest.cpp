#include "devtools/testing/LogChecker.h"
#include "flow/states/SetupState.h"
#include "input/ControlsTest.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/BombBinderLeaderboardEntry.h"
#include "manual/binder/MissionDetailPage.h"
#include "manual/binder/MissionIdentifierText.h"
#include "manual/binder/TutorialDetailPage.h"
#include "manual/binder/contents/MissionTableOfContentsHeaderEntry.h"
#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"
#include "manual/binder/contents/MissionTableOfContentsPage.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "manual/binder/contents/MissionTableOfContentsToCEntry.h"
#include "manual/binder/contents/RedactedStrip.h"
#include "mods/loading/ModManager.h"
#include "platform/localization/Localization.h"
#include "progress/DemoManager.h"
#include "progress/ProgressionManager.h"
#include "progress/missions/MissionManager.h"

namespace {

using namespace game;
using engine::PadControl;
using engine::Search;
using testing::ElementsAre;
using testing::HasSubstr;

class Binder : public ControlsTest {
protected:
    using Line = MissionTableOfContentsMissionEntry;
    using Page = MissionTableOfContentsPage;

    static BombBinder& Book() { return *engine::World::FindComponent<BombBinder>(); }
    static MissionTableOfContentsPageManager& Contents() { return *Book().MissionTableOfContentsPageManager; }
    static MissionDetailPage& Detail() { return *Book().MissionDetailPage; }
    static Line& LineOf(const std::string& id) { return *engine::Ptr(Contents().GetMissionEntry(id)); }
    static Selectable* Next() { return Contents().CurrentToCPage()->NextButton->GetComponent<Selectable>(); }
    static Selectable* Previous() { return Contents().CurrentToCPage()->PreviousButton->GetComponent<Selectable>(); }
    static bool Shows(const engine::Component& page) { return page.Owner().IsActiveInHierarchy(); }

    void PickUp() {
        ReachSetup();
        Settle();
        Click(PixelOf(Book().Selectable));
        ASSERT_TRUE(Book().IsOpen());
    }

    /// Headers and lines as they read, page after page.
    static std::vector<std::string> Read(const MissionTableOfContentsPageManager::Pages& pages) {
        std::vector<std::string> read;
        for (const Page* page : pages) {
            for (const engine::GameObject* row : page->EntryParent->Children()) {
                if (const auto* header = row->GetComponent<MissionTableOfContentsHeaderEntry>())
                    read.push_back(header->HeaderText->Content);
                if (const auto* line = row->GetComponent<NumberedEntry>())
                    read.push_back(line->SubsectionText->Content + ' ' + line->EntryText->Content);
            }
        }
        return read;
    }

    static ModManager& Mods() {
        if (!ModManager::Instance) engine::GameObject::Create("Mods").AddComponent<ModManager>();
        ModManager::Instance->EnableMods();
        return *ModManager::Instance;
    }
    static void AddTable(const std::string& id, const std::vector<std::vector<std::string>>& sections) {
        auto table = std::make_shared<TableOfContentsMetaData>(id, "Missions/freeplay_DisplayName");
        for (const auto& missions : sections) table->AddSection("Extras", missions, /*forceUnlock=*/true);
        Mods().ModMissionToCs.push_back(table);
        Contents().ForceFullRefresh();
    }
    static game::Mission& AddMission(const std::string& id, const std::string& title) {
        Localization::AddModTermData("mod/" + id, title);
        Mods().ModMissions.push_back(std::make_shared<game::Mission>());
        game::Mission& mission = *Mods().ModMissions.back();
        mission.ID = id;
        mission.DisplayNameTerm = "mod/" + id;
        return mission;
    }

    /// Every mission once and in order, inside the margin, and under a header that is never left alone.
    void ExpectWholeTable() {
        std::vector<std::string> listed, expected;
        for (const SectionMetaData& section : MissionManager::Instance().MissionDB.TableOfContents.Sections)
            for (int i = 0; i < std::ssize(section.MissionIDs); ++i)
                expected.push_back(fmt::format("{}.{} {}", section.SectionNum, i + 1, section.MissionIDs[i]));
        for (const Page* page : Contents().CurrentPages()) {
            const auto lines = page->GetComponentsInChildren<Line>(Search::WithInactive);
            for (const Line* line : lines) listed.push_back(line->SubsectionText->Content + ' ' + line->MissionID);
            const auto rows = page->GetComponentsInChildren<MissionTableOfContentsEntry>(Search::WithInactive);
            EXPECT_NE(rows.front(), lines.front());
            EXPECT_EQ(rows.back(), lines.back());
            EXPECT_GE(rows.back()->Owner().LocalPosition().y - rows.back()->GetHeight(), page->BottomMargin);
        }
        EXPECT_EQ(listed, expected);
    }
};

TEST_F(Binder, ListsEveryMissionAndBlacksOutTheLockedOnes) {
    PickUp();
    ExpectWholeTable();
    const auto read = Read(Contents().CurrentPages());
    EXPECT_EQ(read.front(), "1. Induction");
    EXPECT_THAT(read, testing::Contains("5. (continued)"));
    EXPECT_FALSE(Previous()->Owner().IsActiveSelf());

    const Line& locked = LineOf("doubleyourmoney");
    EXPECT_FALSE(locked.EntryText->IsEnabled());
    EXPECT_EQ(locked.GetComponentsInChildren<RedactedStrip>().size(), 1u);
    Click(PixelOf(locked.Selectable));
    EXPECT_FALSE(Shows(Detail()));
    EXPECT_TRUE(Book().IsOpen());
}

TEST_F(Binder, OnAPhoneLinesStandAFingerApartAndCanBeRead) {
    AbstractPlatformUtil::SetInstance(std::make_unique<AndroidPlatformUtil>(AndroidDevice::Simulate("phone")));
    ReachSetup();
    ExpectWholeTable();
    const auto tap = [](const Selectable* node) {
        engine::Input::FeedTouch(0, OnScreen(PixelOf(node)), true);
        engine::Input::FeedTouch(0, PixelOf(node), false);
        Settle();
    };
    tap(Book().Selectable);

    // As shares of the height of a screen of six inches and 2340 by 1080.
    constexpr float MILLIMETRE = 1 / 63.9f;
    const float pitch = PixelOf(LineOf("controlstutorial").Selectable).y - PixelOf(LineOf("firsttime").Selectable).y;
    const float pitchOnScreen = pitch / engine::Screen::Size().y;
    EXPECT_GE(pitchOnScreen, 7 * MILLIMETRE);
    const Line& line = LineOf("firsttime");
    EXPECT_GE(pitchOnScreen * line.EntryText->Layout().Size / line.GetHeight(), 1.6f * MILLIMETRE);
    tap(line.Selectable);
    EXPECT_TRUE(Shows(Detail()));
}

TEST_F(Binder, AMissionIsChosenStartedAndTickedAndTheBinderOpensWhereItWasLeft) {
    ReachSetup();
    MissionManager::Instance().MissionDB.TableOfContents.Sections[2].IsUnlocked = true;
    Contents().ForceFullRefresh();
    PickUp();
    Click(PixelOf(Next()));
    Click(PixelOf(LineOf("steadyhands").Selectable));
    Click(PixelOf(Detail().BackButton));
    EXPECT_EQ(Contents().GetCurrentPage(), 1);

    Click(PixelOf(LineOf("pickupthepacefour").Selectable));
    EXPECT_EQ(Detail().TextTitle->Shown().Content, "Last Train");
    EXPECT_EQ(Detail().TextTime->Content, "2:30");
    EXPECT_EQ(Detail().TextModuleCount->Content, "4 modules");
    EXPECT_FALSE(Shows(*Detail().TextBestTime));
    GameplayState::BombSeedToUse = 77;
    Click(PixelOf(Detail().StartButton));
    Reach(State::Gameplay);
    EXPECT_EQ(Round().Mission->ID, "pickupthepacefour");
    EXPECT_EQ(Bomb().Seed, 77);
    EXPECT_TRUE(ProgressionManager::Instance().HasStartedAGame());

    ASSERT_TRUE(RunUntil([] { return Round().RoundStarted(); }));
    RunSeconds(11.5f);
    for (BombComponent* module : Bomb().BombComponents)
        if (module->IsSolvable) module->HandlePass();
    Reach(State::PostGame);
    Scene().ReturnToSetupState();
    PickUp();
    EXPECT_EQ(Contents().GetCurrentPage(), 1);
    EXPECT_TRUE(LineOf("pickupthepacefour").CheckStamp->IsActiveInHierarchy());
    EXPECT_FALSE(LineOf("steadyhands").CheckStamp->IsActiveInHierarchy());
    Book().ShowMissionDetail("pickupthepacefour", *LineOf("pickupthepacefour").Selectable);
    EXPECT_EQ(Detail().TextBestTime->Content, "2:18\nremaining");
    EXPECT_TRUE(Detail().GetComponentInChildren<BombBinderStamp>());
}

TEST_F(Binder, APadGoesThroughTheTablesOfModsAndBackToTheTable) {
    ReachSetup();
    AddTable("mod_extras", {{"firsttime"}});
    const auto pad = Plug();
    for (int press = 0; press < 3 && !IsHeld(); ++press) Tap(pad, PadControl::Action1);
    EXPECT_THAT(Read(Contents().CurrentPages()),
                ElementsAre("1. Tables of Contents", "1.1 Field Assignments", "1.2 Freeplay"));

    Tap(pad, PadControl::DPadDown);
    Tap(pad, PadControl::Action1);
    EXPECT_EQ(Contents().GetCurrentToCIndex(), 2);
    Tap(pad, PadControl::Action1);
    EXPECT_EQ(Selection().GetCurrentSelectable(), Detail().StartButton);
    Tap(pad, PadControl::Action2);
    Tap(pad, PadControl::DPadDown);
    ASSERT_EQ(Selection().GetCurrentSelectable(), Previous());
    Tap(pad, PadControl::Action1);
    EXPECT_EQ(Contents().GetCurrentToCIndex(), 0);
    EXPECT_EQ(Selection().GetCurrentSelectable(), Contents().GetToCEntry("mod_extras")->Selectable);

    Tap(pad, PadControl::Action2);
    EXPECT_FALSE(IsHeld());
    EXPECT_FALSE(Book().IsOpen());
    EXPECT_FALSE(Shows(Contents()));
}

TEST_F(Binder, TheFirstMissionsPageLeadsAPadBackToATableAndToTheListOfThem) {
    ReachSetup();
    AddTable("mod_extras", {{"onestepup"}});
    DemoManager::Instance().Settings.ShowFirstTimeMissionOnInitialBombBinderPickup = true;
    const auto pad = Plug();
    for (int press = 0; press < 3 && !IsHeld(); ++press) Tap(pad, PadControl::Action1);
    ASSERT_TRUE(Shows(Detail()));
    Tap(pad, PadControl::Action2);
    EXPECT_EQ(Parent(), Contents().GetToC("toc_basegame")->Pages.front()->Selectable);
    Tap(pad, PadControl::Action2);
    EXPECT_EQ(Selection().GetCurrentSelectable(), Contents().GetToCEntry("toc_basegame")->Selectable);
    Tap(pad, PadControl::Action2);
    EXPECT_FALSE(IsHeld());
}

TEST_F(Binder, OddTablesOfModsAreLaidOutAllTheSame) {
    ReachSetup();
    std::string endless;
    while (endless.size() < 600) endless += "on and ";
    AddMission("mod_tall", endless);
    AddTable("mod_twice", {std::vector<std::string>(20, "firsttime")});
    AddTable("mod_odd", {{}, {"mod_tall", "mod_gone"}});
    AddTable("mod_empty", {});

    EXPECT_EQ(Read(Contents().GetToC("mod_twice")->Pages).back(), "1.20 Day One");
    EXPECT_THAT(Read(Contents().GetToC("mod_odd")->Pages),
                ElementsAre("2. Extras", "2.1 " + endless, "2. (continued)", "2.2 Not on file: mod_gone"));
    EXPECT_THAT(Read(Contents().GetToC("mod_empty")->Pages), ElementsAre("0. No sections", "0.1 Not on file: "));

    SetupState::LastBombBinderTOCIndex = SetupState::LastBombBinderTOCPage = 99;
    Contents().ForceFullRefresh();
    EXPECT_EQ(Contents().CurrentToCPage(), Contents().GetToC("mod_empty")->Pages.back());
}

TEST_F(Binder, EveryMissionsPageIsTypedLargeEnoughForAPhone) {
    PickUp();
    for (const auto& mission : MissionManager::Instance().MissionDB.Missions) {
        Selectable& line = *LineOf("firsttime").Selectable;
        if (mission->IsTutorial())
            Book().ShowTutorialDetail(mission->ID, line);
        else
            Book().ShowMissionDetail(mission->ID, line);
        for (const engine::Text* text : Book().GetComponentsInChildren<engine::Text>())
            EXPECT_GE(text->Layout().Size, 0.0077f) << text->Content;
    }
}

TEST_F(Binder, ABombThatCannotBeBuiltSaysWhyAndDoesNotStart) {
    PickUp();
    const struct {
        ComponentPool Pool;
        bool FrontFaceOnly;
        std::string Reason;
    } cases[] = {
        {{.Count = 12, .ComponentTypes = {ComponentTypeEnum::Wires}}, false, "holds 11 modules"},
        {{.Count = 6, .ComponentTypes = {ComponentTypeEnum::Wires}}, true, "holds 5 modules"},
        {{.Count = 1, .ModTypes = {"Abacus", "Zither"}}, false, ":\nAbacus\nZither"},
    };
    game::Mission& mission = AddMission("mod_big", "A Title That Needs More Than One Line");
    for (const auto& [pool, frontFaceOnly, reason] : cases) {
        mission.GeneratorSetting.ComponentPools = {pool};
        mission.GeneratorSetting.FrontFaceOnly = frontFaceOnly;
        Book().ShowMissionDetail(mission.ID, *LineOf("firsttime").Selectable);
        EXPECT_THAT(Detail().TextDescription->Content, HasSubstr(reason));
        Click(PixelOf(Detail().StartButton));
        ASSERT_EQ(Scene().CurrentState(), State::Setup);
    }
    EXPECT_EQ(Detail().TextTitle->Shown().Layout().LineCount, 2);
}

TEST_F(Binder, ATutorialHasItsPhotographAndLeadsToItsScreens) {
    PickUp();
    const TutorialDetailPage& page = *Book().TutorialDetailPage;
    Click(PixelOf(LineOf("controlstutorial").Selectable));
    EXPECT_NE(page.Photo->SharedMaterial(), page.DefaultPhotoMaterial);
    PressEscape();
    Click(PixelOf(LineOf("gameoverviewtutorial").Selectable));
    Click(PixelOf(page.StartButton));
    Reach(State::Unlock);
}

TEST_F(Binder, ADemonstrationHasItsOwnTableAndBeginsAtTheFirstMission) {
    ReachSetup();
    ProgressionManager::Instance().RecordBeatMission("firsttime");
    DemoSettings& demo = DemoManager::Instance().Settings;
    demo.CustomToC = DemoSettings::CustomTableOfContents::Conference;
    demo.ConferenceToCSectionName = "BombBinder/section_conference_title";
    demo.HideProgressionStamps = demo.ShowFirstTimeMissionOnInitialBombBinderPickup = true;
    PickUp();
    EXPECT_TRUE(Shows(Detail()));
    PressEscape();
    EXPECT_THAT(Read(Contents().CurrentPages()),
                ElementsAre("1. Visitors’ Tour", "1.1 Day One", "1.2 Lost and Found", "1.3 The Long Shift",
                            "1.4 Rogues’ Gallery", "1.5 No Second Chances"));
    EXPECT_TRUE(LineOf("iamhardcore").IsUnlocked);
    EXPECT_FALSE(LineOf("firsttime").CheckStamp->IsActiveSelf());

    PressEscape();
    PickUp();
    EXPECT_TRUE(Shows(Contents()));
}

TEST_F(Binder, TicksLieAlikeAtEveryBuildAndAHiddenBinderFollowsTheLanguage) {
    ReachSetup();
    ProgressionManager::Instance().RecordBeatMission("firsttime");
    const auto tilt = [] { return LineOf("firsttime").CheckStamp->LocalEulerAngles().z; };
    Contents().ForceFullRefresh();
    const float first = tilt(), numberX = LineOf("firsttime").SubsectionText->Owner().LocalPosition().x;
    Contents().RefreshEntries();
    EXPECT_NE(tilt(), first);

    Book().HideContents();
    Localization::DebugForceRTLBehaviour = true;
    Localization::OnLocalizeEvent();
    EXPECT_EQ(tilt(), first);
    EXPECT_EQ(LineOf("firsttime").SubsectionText->Owner().LocalPosition().x, -numberX);
    ExpectWholeTable();
}

TEST_F(Binder, FromRightToLeftStartIsOnTheLeftAndStillTheFirstChoice) {
    Localization::DebugForceRTLBehaviour = true;
    ReachSetup();
    PickUp();
    Click(PixelOf(LineOf("firsttime").Selectable));
    const Selectable &start = *Detail().StartButton, &back = *Detail().BackButton;
    EXPECT_LT(start.Owner().LocalPosition().x, back.Owner().LocalPosition().x);
    EXPECT_LT(start.x, back.x);
    EXPECT_EQ(start.Parent->GetDefaultChild(), &start);
}

TEST_F(Binder, LayingItOutDoesNotSettleWhatTheGameDrawsNext) {
    ReachSetup();
    const auto drawAfterLayout = [] {
        Contents().ForceFullRefresh();
        return engine::Random::Logic().Value();
    };
    EXPECT_NE(drawAfterLayout(), drawAfterLayout());
}

TEST_F(Binder, ItOpensAgainInTheModsTableWhereItWasLeft) {
    ReachSetup();
    AddTable("mod_long", {std::vector<std::string>(20, "firsttime")});
    SetupState::LastBombBinderTOCIndex = 2;
    SetupState::LastBombBinderTOCPage = 1;
    Contents().ForceFullRefresh();
    PickUp();
    ASSERT_EQ(Contents().CurrentToCPage(), Contents().GetToC("mod_long")->Pages.at(1));
    Click(PixelOf(Contents().CurrentToCPage()->Entries.front()->Selectable));
    EXPECT_TRUE(Shows(Detail()));
    PressEscape();
    PressEscape();
    ClickTwice(
        PixelOf(Contents().GetToCEntry("toc_basegame")->Selectable));  // nothing on the list must take the second
    Click(PixelOf(LineOf("firsttime").Selectable));
    EXPECT_TRUE(Shows(Detail()));
}

TEST_F(Binder, PressesDuringTheFadeStartNothingElse) {
    PickUp();
    Click(PixelOf(LineOf("firsttime").Selectable));
    const engine::Vec2 start = PixelOf(Detail().StartButton);
    const LogChecker log;
    const auto pad = Plug();
    for (int frame = 0; Scene().SetupState && Scene().SetupState->IsEntered(); ++frame) {
        Hold(start);
        Release();
        if (frame > 1) pad->FeedButton(PadControl::Action1, frame % 2);
    }
    Reach(State::Gameplay);
    EXPECT_THAT(log.Messages(), testing::Contains(HasSubstr("Preparing to exit setup state")).Times(1));
}

TEST_F(Binder, APageThatIsGivenNoMissionOfItsKindSaysSoAndStartsNothing) {
    PickUp();
    Selectable& line = *LineOf("firsttime").Selectable;
    const TutorialDetailPage& tutorial = *Book().TutorialDetailPage;
    for (const char* id : {"gone", "controlstutorial"}) {
        Book().ShowMissionDetail(id, line);
        EXPECT_THAT(Detail().TextTitle->Shown().Content, HasSubstr("Not on file"));
        Click(PixelOf(Detail().StartButton));
    }
    for (const char* id : {"gone", "firsttime"}) {
        Book().ShowTutorialDetail(id, line);
        EXPECT_EQ(tutorial.TextDescription->Content, "");
        Click(PixelOf(tutorial.StartButton));
    }
    EXPECT_TRUE(Scene().SetupState->IsReady());
}

TEST_F(Binder, ARowOfTheLeaderboardShowsAndHides) {
    ReachSetup();
    auto& row = *Make(R"({ "use": "binder/parts/LeaderboardEntry" })").GetComponent<BombBinderLeaderboardEntry>();
    row.SetData(12, "Ada", "2:05.43", /*isMe=*/true);
    Localization::RefreshLanguage();
    EXPECT_EQ(row.Rank->Content, "12%");
    EXPECT_TRUE(row.Highlight->IsActiveSelf());
    row.Hide();
    EXPECT_FALSE(row.GetComponentInChildren<engine::Renderer>());
}

}  // namespace
