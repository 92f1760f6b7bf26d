#include <fstream>

#include "core/interaction/Layers.h"
#include "engine/Application.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "menus/tournaments/ScoreTable.h"
#include "menus/tournaments/TournamentDetailPage.h"
#include "menus/tournaments/TournamentWhiteboard.h"
#include "progress/RecordManager.h"
#include "progress/missions/MissionManager.h"
#include "support/TableTest.h"
#include "support/Tournaments.h"

using namespace game;

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class Whiteboard : public TableTest {
protected:
    Tournament& Hold() {
        ReachSetup();
        Tournament& tournament = HoldTournament(rules);
        ComeBack();
        Settle();
        return tournament;
    }
    static TournamentWhiteboard& Board() { return *SetupRoom().TournamentWhiteboard; }
    static TournamentDetailPage& Page() { return *Board().TournamentDetailPage; }
    static std::vector<std::string> WordsOn(const engine::Component& thing) {
        std::vector<std::string> words;
        for (const engine::Text* text : thing.GetComponentsInChildren<engine::Text>()) words.push_back(text->Content);
        return words;
    }
    static void Score(Tournament& tournament, float secondsLeft, GameResultEnum result = GameResultEnum::Defused) {
        tournament.RecordGameResult(std::make_shared<GameRecord>(
            GameRecord{.Result = result, .MissionID = "firsttime", .TimeElapsed = 300 - secondsLeft}));
        tournament.StartNextTurn();
        Board().UpdateState();
    }

    TournamentSettings rules = TournamentManager::CreateDefaultSettings();
};

TEST_F(Whiteboard, FillsInGoesToTheTieBreakerAndNamesTheWinner) {
    ReachSetup();
    EXPECT_FALSE(Board().Owner().IsActiveSelf());
    rules.MissionIDs = {"firsttime", "onestepup"};
    Tournament& tournament = Hold();
    EXPECT_EQ(Board().NextRoundText->Content, "Next up: Team A");
    EXPECT_THAT(WordsOn(Page()), testing::IsSupersetOf({"Round 1", "Day One", "5:00", "3 modules", "Strike 3: out"}));

    Score(tournament, 83.6f);
    Score(tournament, 0, GameResultEnum::ExplodedDueToStrikes);
    EXPECT_THAT(WordsOn(*Board().ScoreboardTable),
                ElementsAre("Team", "R1", "R2", "Total", "Team A", "83", "-", "83", "Team B", "X", "-", "0"));
    EXPECT_EQ(Page().TextRound->Content, "Final round");
    Score(tournament, 93);
    Score(tournament, 10);
    EXPECT_THAT(WordsOn(*Board().ScoreboardTable),
                ElementsAre("Team", "R1", "Total", "Team A", "-", "0", "Team B", "-", "0"));
    EXPECT_EQ(Page().TextRound->Content, "Tie-breaker");
    Score(tournament, 1);
    Score(tournament, 2);

    ComeBack();
    EXPECT_EQ(Board().NextRoundText->Content, "The winner: Team B!");
    EXPECT_FALSE(Page().Owner().IsActiveSelf() || Board().StartButton->IsActiveSelf());
    EXPECT_EQ(NodeOf(&SetupRoom())->GetDefaultChild(),
              NodeOf(SetupRoom().HoldableAt(SetupRoom().CurrentSetupSpawnPoints().Menu)));
}

TEST_F(Whiteboard, ThePlungerStartsTheTeamsBombAndTheManualIsAStepAway) {
    rules.SeedStyle = TournamentSettings::SeedStyleEnum::UseFixed;
    rules.FixedSeed = std::numeric_limits<int>::min();
    Hold();
    EXPECT_EQ(Page().StartButton->GetSelectable(Direction::Left),
              NodeOf(SetupRoom().HoldableAt(SetupRoom().CurrentSetupSpawnPoints().Manual)));
    ClickOn(Page().StartButton);
    Reach(State::Gameplay);
    EXPECT_EQ(RecordManager::Instance().GetCurrentRecord()->MissionID, "firsttime");
    EXPECT_EQ(Bomb().Seed, rules.FixedSeed);
}

TEST_F(Whiteboard, BoardStandAndPlungerStopWhatIsThrown) {
    Hold();
    const engine::Vec3 eye = engine::Camera::Main()->Owner().Position();
    for (const char* path : {"Board/Next", "Stand/Slope/Sheet", "Plunger"}) {
        const engine::Vec3 way = Board().Owner().Find(path)->Position() - eye;
        const auto hit = engine::Physics::Raycast({eye, glm::normalize(way)}, glm::length(way) + 0.02f,
                                                  engine::MaskOf(layers::IMPACT_SURFACE));
        ASSERT_TRUE(hit) << path;
        EXPECT_EQ(hit->Collider->GetComponentInParent<TournamentWhiteboard>(), &Board()) << path;
    }
}

TEST_F(Whiteboard, ARoundThatCannotBePlayedSaysWhyAndDoesNotStart) {
    rules.Teams = std::vector<std::string>{"Alone"};
    rules.MissionIDs = {"nowhere", MissionManager::CONTROLS_TUTORIAL_MISSION_ID, "onestepup"};
    Tournament& tournament = Hold();
    MissionManager::Instance().GetMission("onestepup")->GeneratorSetting.ComponentPools[0].Count = 12;
    for (const char* reason : {"Not on file: nowhere", "A lesson, not a bomb", "holds 11 modules"}) {
        EXPECT_THAT(WordsOn(Page()), Contains(HasSubstr(reason)));
        ClickOn(Page().StartButton);
        ASSERT_EQ(Scene().CurrentState(), State::Setup);
        Score(tournament, 1);
    }
}

TEST_F(Whiteboard, WhatTheFileAsksForInVainIsNamedOnceTheModsAreThere) {
    InstallSample();
    LoadMods();
    std::ofstream(engine::Application::PersistentDataPath / "tournamentSettings.xml")
        << TournamentFile({"mod_SampleMod_maiden", "fristtime", MissionManager::CONTROLS_TUTORIAL_MISSION_ID,
                           "somethingoldsomethingnew", "onestepup"},
                          {"A", "B", "C", "D", "E", "Latecomers"});
    MissionManager::Instance().GetMission("somethingoldsomethingnew")->GeneratorSetting.ComponentPools[0].Count = 12;
    TournamentManager::Instance().Initialize();
    Warnings.clear();
    ComeBack();
    ComeBack();
    std::erase_if(Warnings, [](const std::string& text) { return !text.starts_with("\"tournamentSettings.xml\""); });
    EXPECT_THAT(Warnings, ElementsAre(HasSubstr("Latecomers"), HasSubstr("Round 5 (\"onestepup\")"),
                                      HasSubstr("\"fristtime\" cannot be played: there is no such mission"),
                                      HasSubstr("is a lesson"), HasSubstr("needs a larger bomb")));
}

TEST_F(Whiteboard, FiveLongNamesAndFourRoundsCanBeRead) {
    rules.Teams = std::vector<std::string>(5, "The Unexploded Ordnance Appreciation Society");
    rules.MissionIDs.assign(4, "firsttime");
    Tournament& tournament = Hold();
    for (int turn = 0; turn < 19; ++turn) Score(tournament, 288);
    const engine::Camera& camera = *engine::Camera::Main();
    for (const engine::Text* text : Board().ScoreboardTable->GetComponentsInChildren<engine::Text>()) {
        const engine::Vec3 place = text->Owner().Position();
        const float pixels = glm::distance(camera.WorldToScreenPoint(place + engine::UP * text->Layout().Size),
                                           camera.WorldToScreenPoint(place));
        EXPECT_GE(pixels, 12) << text->Content;
    }
}

}  // namespace
