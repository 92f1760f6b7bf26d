#include "PlayerDataTest.h"
#include "app/ChosenRound.h"
#include "app/LaunchOptions.h"
#include "engine/data/ContentCheck.h"
#include "flow/states/GameplayState.h"
#include "mods/loading/ModManager.h"
#include "progress/FreeplayMissionGenerator.h"

using namespace game;
using namespace testing;
using Kind = ComponentTypeEnum;

namespace {

using Missions = PlayerDataTest;

TEST_F(Missions, SectionsOpenByWhatIsBeatenInTheOneBefore) {
    struct Case {
        std::string Beaten;
        bool UnlockAll;
        std::string Open;
    };
    // Each letter is a mission. The sections ask for 0, 1, 5 and 0 of the one before.
    const Case cases[] = {{"", false, "1000"},    {"b", false, "1100"},   {"bc", false, "1100"},
                          {"bcd", false, "1111"}, {"cde", false, "1000"}, {"", true, "1111"}};
    missions.MissionDB.TableOfContents.Sections = {
        {"", 1, {"a", "b"}, 0}, {"", 2, {"c", "d"}, 1}, {"", 3, {"e"}, 5}, {"", 4, {"f"}, 0}};
    for (const Case& test : cases) {
        progression = {};
        for (const char id : test.Beaten) progression.RecordBeatMission({id});
        settings.PlayerSettings().AccessibilitySettings.UnlockAllMissions = test.UnlockAll;
        missions.UpdateSectionUnlocks();
        std::string open;
        for (const auto& section : missions.MissionDB.TableOfContents.Sections) open += section.IsUnlocked ? '1' : '0';
        EXPECT_EQ(open, test.Open) << "beaten: " << test.Beaten;
    }
}

TEST_F(Missions, ASeedBringsTheSameBombAgainAfterItsDefusal) {
    const std::string first = ChosenRound::Find({.Seed = 7}).ID;
    progression.RecordBeatMission(first);
    EXPECT_EQ(ChosenRound::Find({.Seed = 7}).ID, first);
    EXPECT_NE(ChosenRound::Find({.Seed = GameplayState::RANDOM_SEED}).ID, first);
    EXPECT_NE(ChosenRound::Find({}).ID, first);
}

TEST_F(Missions, EveryBombOfTheBinderFitsTheCase) {
    missions.Initialize();
    for (const auto& mission : missions.MissionDB.Missions) {
        const GeneratorSetting& bomb = mission->GeneratorSetting;
        EXPECT_LE(bomb.GetComponentCount(), bomb.FrontFaceOnly ? 5 : 11) << mission->ID;
        EXPECT_GE(missions.GetSectionIndexForMission(mission->ID), 0) << mission->ID;
    }
}

TEST_F(Missions, ADatabaseIsTidiedByIdentifier) {
    const auto mission = [](const char* id) { return std::make_shared<Mission>(Mission{.ID = id}); };
    MissionDatabase database{.Missions = {mission("b"), nullptr, mission("c"), mission("a")}};
    database.CleanupAndSort();
    EXPECT_THAT(database.Missions, ElementsAre(Pointee(Field(&Mission::ID, "a")), Pointee(Field(&Mission::ID, "b")),
                                               Pointee(Field(&Mission::ID, "c"))));
}

TEST_F(Missions, TheContentCheckNamesThePlaceOfAMistake) {
    AddResource("MissionData/MissionDatabase.json", R"({
        "Missions": [{"ID": "firsttime"}, {"ID": "firsttime"},
            {"ID": "idle", "GeneratorSetting": {"ComponentPools": [{"Count": 1, "ComponentTypes": ["Wires", "NeedyKnob"]}]}},
            {"ID": "unlisted"}],
        "TableOfContents": {"Sections": [{"MissionIDs": ["firsttime", "lost"]}, {"MissionIDs": ["idle"]}]}})");
    EXPECT_THAT(engine::ContentCheck::Run().Errors(),
                IsSupersetOf({EndsWith(R"(MissionDatabase.json: Missions: [1]: the ID "firsttime" stands twice)"),
                              EndsWith("[2]: GeneratorSetting: a bomb needs a pool that gives only modules to solve"),
                              EndsWith(R"([3]: no section lists the mission "unlisted")"),
                              EndsWith(R"(Sections: [0]: MissionIDs: [1]: there is no mission "lost")"),
                              EndsWith("Sections: [1]: it has 1 missions, but StatsIDs.h counts on 4")}));
}

TEST_F(Missions, FreeplayLeavesOutTheFirstThreeVetoes) {
    settings.PlayerSettings().AccessibilitySettings.AccessibilityVeto = {Kind::Maze, Kind::Empty, Kind::Simon,
                                                                         Kind::Wires};
    const auto mission = FreeplayMissionGenerator::Generate({.ModuleCount = 3, .Time = 90, .HasNeedy = true});
    const auto& pools = mission->GeneratorSetting.ComponentPools;
    ASSERT_THAT(pools, ElementsAre(Field(&ComponentPool::Count, 2), Field(&ComponentPool::Count, 1)));
    EXPECT_THAT(pools[0].GetComponentTypeNames(),
                AllOf(SizeIs(MissionUtil::SOLVABLE_KINDS.size() - 2), Contains("Wires"), Not(Contains("Maze")),
                      Not(Contains("Simon"))));
    EXPECT_EQ(mission->GeneratorSetting.TimeLimit, 90);
}

TEST_F(Missions, AModsMissionIsFoundOnlyWhileModsAreEnabled) {
    auto& mods = engine::GameObject::Create("Mods").AddComponent<ModManager>();
    mods.ModMissions = {std::make_shared<Mission>(Mission{.ID = "mod_sums"})};
    EXPECT_FALSE(missions.GetMission("mod_sums"));
    settings.PlayerSettings().UseModsAlways = true;
    EXPECT_TRUE(missions.GetMission("mod_sums"));
}

}  // namespace
