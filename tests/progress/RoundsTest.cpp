/*
 * Plays rounds through the record manager and checks what they leave behind in records, best
 * times, progression, stats and section unlocks. A round runs in a fixed order: StartNewRound,
 * then strikes and solved modules, SetResult, and FinalizeRound, after which progression and stats
 * already show the outcome. Where a test needs odd stored data it writes the file before Start,
 * since that is when files are read.
 */
#include "PlayerDataTest.h"
#include "engine/data/Xml.h"
#include "progress/FreeplayMissionGenerator.h"

using namespace game;
using namespace testing;
using enum GameResultEnum;
using Kind = ComponentTypeEnum;

namespace {

using Rounds = PlayerDataTest;

TEST_F(Rounds, ADefusedBombIsRememberedAcrossARestart) {
    Start();
    progression.RecordBeatMission(MissionManager::GAME_OVERVIEW_MISSION_ID);
    progression.RecordBeatMission(MissionManager::CONTROLS_TUTORIAL_MISSION_ID);
    missions.UpdateSectionUnlocks();
    EXPECT_FALSE(missions.MissionDB.TableOfContents.Sections[1].IsUnlocked) << "lessons are no key";
    EXPECT_FALSE(progression.CanPlayFreeplay());
    records.StartNewRound(*missions.GetMission("firsttime"), 42, {Kind::Timer, Kind::Wires}, std::nullopt);
    records.RecordStrike({.ComponentType = Kind::Wires, .InteractionType = InteractionTypeEnum::CutWire, .Time = 9});
    records.RecordModulePass();
    // A kind counts once, in the order first met, and NeedyKnob, Mod and Empty do not count, so
    // six calls leave two kinds.
    for (const Kind kind : {Kind::Wires, Kind::Keypad, Kind::Wires, Kind::NeedyKnob, Kind::Mod, Kind::Empty})
        progression.RecordDisarmedComponent(kind);
    // The mission allows 300 seconds, so 216.8 leaves 83.2, which scores 83200 in thousandths. The
    // 200 is real time and plays no part in the score.
    records.SetResult(Defused, 216.8f, 200);
    records.FinalizeRound();
    EXPECT_FALSE(Read("records.xml")) << "nothing is written in play";
    Save();

    // From here on the answers come from the files, as Start has emptied the managers.
    Start();
    const auto best = records.GetBestRecordForMission("firsttime");
    ASSERT_TRUE(best);
    EXPECT_EQ(best->Seed, 42);
    EXPECT_EQ(best->LeaderboardScore(), 83200);
    EXPECT_EQ(best->ModuleSolveCount, 1);
    EXPECT_EQ(best->GetStrikeCount(), 1);
    EXPECT_EQ(best->Strikes.at(0)->GetComponentNameTerm(), "ModuleName/Wires");
    EXPECT_TRUE(records.IsBestRecord(*records.RecentRecords.at(0)));
    EXPECT_TRUE(progression.CanPlayFreeplay());
    EXPECT_THAT(progression.GetDisarmedComponentTypes(), ElementsAre(Kind::Wires, Kind::Keypad));
    EXPECT_TRUE(stats.GetAchievementUnlocked(StatsIDs::ACHIEVEMENT_ID_FIRST_BOMB));
    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_BOMBS_DEFUSED), 1);
    EXPECT_TRUE(missions.MissionDB.TableOfContents.Sections[1].IsUnlocked);
    EXPECT_FALSE(missions.MissionDB.TableOfContents.Sections[2].IsUnlocked);
}

TEST_F(Rounds, OnlyAFasterDefusalTakesTheBestTime) {
    Start();
    // An explosion after 1 second is quicker than the defusals below, yet sets no best time.
    EXPECT_FALSE(records.IsBestRecord(*Play("onestepup", 1, ExplodedDueToStrikes)));
    EXPECT_FALSE(progression.HasBeatenMission("onestepup"));
    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_BOMBS_EXPLODED), 1);

    EXPECT_TRUE(records.IsBestRecord(*Play("onestepup", 100)));
    EXPECT_FALSE(records.IsBestRecord(*Play("onestepup", 101)));
    // A tie leaves the earlier record in place.
    EXPECT_FALSE(records.IsBestRecord(*Play("onestepup", 100)));
    EXPECT_TRUE(records.IsBestRecord(*Play("onestepup", 99)));
    records.DisableBestRecords = true;
    EXPECT_FALSE(records.IsBestRecord(*Play("onestepup", 5)));
}

TEST_F(Rounds, TheBestTimeOfAModsMissionStandsWhileTheModIsAway) {
    Start();
    // Built by hand, because Play looks its mission up and the table has no such ID.
    Mission mission;
    mission.ID = "mod_gone";
    for (const float seconds : {50.f, 40.f, 45.f}) {
        records.StartNewRound(mission, 1, {}, std::nullopt);
        records.SetResult(Defused, seconds, seconds);
        records.FinalizeRound();
    }
    EXPECT_EQ(records.GetBestRecordForMission("mod_gone")->TimeElapsed, 40);
}

TEST_F(Rounds, FreeplayCountsAsAMissionWithItsOwnClock) {
    Start();
    const FreeplaySettings freeplay{.ModuleCount = 3, .Time = 60, .IsHardCore = true};
    records.StartNewRound(*FreeplayMissionGenerator::Generate(freeplay), 1, {}, freeplay);
    // With hard core set, the second strike does not raise the count, which stays at 1.
    records.RecordStrike({});
    records.RecordStrike({});
    // 60 - 58.9375 is 1.0625, which a binary float holds exactly, so the score is a true half,
    // 1062.5, and goes to 1062 rather than 1063.
    records.SetResult(Defused, 58.9375f, 59);
    records.FinalizeRound();

    EXPECT_TRUE(progression.HasBeatenMission("freeplay"));
    EXPECT_EQ(records.GetBestRecordForMission("freeplay")->LeaderboardScore(), 1062) << "a half goes to the even side";
    EXPECT_EQ(records.GetCurrentRecord()->GetStrikeCount(), 1);
    // No time limit is known for this ID, so the result is 0 and not -5.
    EXPECT_EQ((GameRecord{.MissionID = "mod_gone", .TimeElapsed = 5}.TimeRemaining()), 0);
}

TEST_F(Rounds, TheHundredNewestRecordsAreKeptAndTheirNumbersNeverWrap) {
    constexpr int MOST = std::numeric_limits<int>::max();
    // A gap and a record without a mission come first. Neither stays in the recent list, but the
    // number of the second still counts: the next round gets MOST.
    std::vector<std::optional<GameRecord>> stored = {std::nullopt, GameRecord{.RecordID = MOST - 1, .MissionID = ""}};
    for (int id = 1; id <= 120; ++id) stored.push_back(GameRecord{.RecordID = id, .MissionID = "firsttime"});
    Write("records.xml", engine::ToXmlText(stored));
    Start();
    EXPECT_EQ(records.RecentRecords.front()->RecordID, 120);

    EXPECT_EQ(Play("firsttime")->RecordID, MOST);
    const auto newest = Play("firsttime");
    // One more would overflow, so the number stays put and two records share it.
    EXPECT_EQ(newest->RecordID, MOST);
    ASSERT_THAT(records.RecentRecords, SizeIs(100));
    EXPECT_EQ(records.RecentRecords.front(), newest);
    // Two new rounds leave room for 98 old ones, 120 down to 23.
    EXPECT_EQ(records.RecentRecords.back()->RecordID, 23);
}

TEST_F(Rounds, BeatingTheWholeBinderEarnsEverySectionsAchievementOnce) {
    Start();
    std::vector<std::string> firstUnlocks;
    int repeats = 0;
    stats.OnAchievementUnlocked.Add([&](const std::string& id, bool first) {
        if (first) firstUnlocks.push_back(id);
        repeats += !first && id == "allexotic";
    });
    for (const SectionMetaData& section : missions.MissionDB.TableOfContents.Sections) {
        // Finishing one section opens the next, so the unlocks are worked out anew before each
        // check. The loop variable refers into the table and sees the change.
        missions.UpdateSectionUnlocks();
        EXPECT_TRUE(section.IsUnlocked) << section.TitleTerm;
        for (const std::string& id : section.MissionIDs) Play(id, 10);
    }
    EXPECT_THAT(firstUnlocks, ElementsAre("firstbomb", "allthebasics", "allmoderate", "allneedy", "allchallenging",
                                          "allextreme", "allexotic"));
    EXPECT_EQ(repeats, 0);
    // A lost round changes the stats too, and the achievement is raised anew, this time with first
    // as false.
    Play("firsttime", 10, ExplodedDueToTime);
    EXPECT_EQ(repeats, 1) << "raised again at every write";
    EXPECT_FALSE(stats.GetAchievementUnlocked("allexotic")) << "and never stored";
}

TEST_F(Rounds, StatsStayWithinTheirRanges) {
    Start();
    stats.ReplaceStatValue(StatsIDs::STAT_THE_BASICS, 9);
    stats.ReplaceStatValue(StatsIDs::STAT_NEEDY, -3);
    stats.ReplaceStatValue(StatsIDs::STAT_STRIKES, std::numeric_limits<int>::max());
    stats.RecordStatChange(StatsIDs::STAT_STRIKES, 1);
    // This achievement cannot be recorded directly; the call logs the error that is checked at the
    // end.
    stats.RecordAchievementUnlock(StatsIDs::ACHIEVEMENT_ID_ALL_NEEDY);
    // With changes disabled the added 1 is dropped, so STAT_NEEDY stays at the 0 to which -3 was
    // raised.
    stats.DisableStatChanges = true;
    stats.RecordStatChange(StatsIDs::STAT_NEEDY, 1);

    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_THE_BASICS), 4);
    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_NEEDY), 0);
    EXPECT_EQ(stats.GetStatIntValue(StatsIDs::STAT_STRIKES), std::numeric_limits<int>::max());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("not AchievementType.OneTime")));
}

TEST_F(Rounds, KindsThatAnOlderVersionCountedAreDropped) {
    // Written straight from the data type, past the manager, which would not take a needy kind.
    Write("progression.xml",
          engine::ToXmlText(ProgressionData{.DisarmedComponentTypes = {Kind::NeedyKnob, Kind::Maze}}));
    Start();
    EXPECT_THAT(progression.GetDisarmedComponentTypes(), ElementsAre(Kind::Maze));
}

}  // namespace
