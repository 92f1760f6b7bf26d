#include <set>

#include "engine/log/Console.h"
#include "progress/PlayerDataTest.h"
#include "support/Tournaments.h"

using namespace game;

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class Tournaments : public PlayerDataTest {
protected:
    using TurnOrder = TournamentSettings::TurnOrderEnum;
    using SeedStyle = TournamentSettings::SeedStyleEnum;
    static constexpr float EXPLODES = -1;

    Tournaments() { Start(); }

    /// Plays turns that end with so many seconds left, and gives the last letter of each team that played one.
    std::string PlayTurns(std::initializer_list<float> secondsLeft) {
        Tournament& tournament = *manager.CurrentTournament;
        std::string order;
        for (const float left : secondsLeft) {
            order += tournament.CurrentRound()->CurrentTeam->Name.back();
            Play("firsttime", 300 - left, left < 0 ? GameResultEnum::ExplodedDueToTime : GameResultEnum::Defused);
            tournament.StartNextTurn();
        }
        return order;
    }
    static std::set<int> SeedsOf(const Tournament& tournament) {
        std::set<int> seeds;
        for (const TournamentRound& round : tournament.Rounds)
            for (const auto& [team, seed] : round.Seeds) seeds.insert(seed);
        return seeds;
    }
    /// The example of the organiser's page.
    static std::string Example() {
        const std::string page =
            *engine::ReadFile(engine::Resources::Find("MissionData")->parent_path() / "../docs/tournaments.md");
        const std::size_t begin = page.find("<TournamentSettings>");
        return page.substr(begin, page.find("```", begin) - begin);
    }

    TournamentManager& manager = TournamentManager::Instance();
    TournamentSettings rules = TournamentManager::CreateDefaultSettings();
};

TEST_F(Tournaments, TeamsTakeTurnsAndTheHighestTotalWins) {
    for (const auto& [turnOrder, expected] : {std::pair{TurnOrder::Fixed, "ABABAB"}, {TurnOrder::Snake, "ABBAAB"}}) {
        rules.TurnOrder = turnOrder;
        const Tournament& tournament = HoldTournament(rules);
        const TournamentTeam &a = tournament.Teams[0], &b = tournament.Teams[1];
        EXPECT_EQ(tournament.Rounds[0].GetScoreboardString(a), "-");
        EXPECT_EQ(PlayTurns({59.9f, EXPLODES, 0.4f, 0.4f, 10, 100}), expected);
        EXPECT_EQ(tournament.Rounds[0].GetScoreboardString(a), "59");
        EXPECT_EQ(tournament.Rounds[0].GetScoreboardString(b), "X");
        EXPECT_EQ(tournament.GetScore(a), 70);
        EXPECT_EQ(tournament.State, Tournament::TournamentStateEnum::Complete);
        EXPECT_FALSE(tournament.CurrentRound());
        EXPECT_THAT(tournament.GetWinningTeams(), ElementsAre(&b));
    }
    EXPECT_THAT(manager.ToString(), testing::AllOf(HasSubstr("3/3 rounds complete.\nTeam 0: \"Team A\" Score: [70]\n"),
                                                   HasSubstr("): Defused: 59s\n")));
    Play("firsttime");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Unable to accept GameRecord")));
}

TEST_F(Tournaments, EverybodyPlaysTieBreakersFromZeroUntilOneIsAhead) {
    rules.Teams = {"A", "B", "C"};
    rules.MissionIDs = {"onestepup"};
    const Tournament& tournament = HoldTournament(rules);
    PlayTurns({120, 120, 5});
    ASSERT_TRUE(tournament.IsTieBreaker);
    EXPECT_EQ(tournament.CurrentRoundDisplayNum(), 1);
    EXPECT_EQ(tournament.CurrentRound()->MissionID, "firsttime");
    const int firstSeed = tournament.CurrentRound()->GetSeed();
    EXPECT_EQ(PlayTurns({EXPLODES, EXPLODES, EXPLODES}), "CBA");
    EXPECT_NE(tournament.CurrentRound()->GetSeed(), firstSeed);
    EXPECT_EQ(PlayTurns({1, 1, 2}), "ABC");
    EXPECT_THAT(tournament.GetWinningTeams(), ElementsAre(&tournament.Teams[2]));
    EXPECT_EQ(tournament.State, Tournament::TournamentStateEnum::Complete);
}

TEST_F(Tournaments, FiveTeamsAndFourRoundsGetTheirSeedsByStyle) {
    rules.Teams = std::vector<std::string>(6, "Twins");
    rules.MissionIDs.assign(5, "firsttime");
    rules.FixedSeed = 7;
    engine::Random::Logic().Seed(1);
    EXPECT_EQ(SeedsOf(Tournament(rules)).size(), 4u);
    rules.SeedStyle = SeedStyle::GenerateDifferent;
    const std::set<int> seeds = SeedsOf(Tournament(rules));
    EXPECT_EQ(seeds.size(), 20u);
    EXPECT_LT(*seeds.begin(), -(1 << 30));
    EXPECT_GT(*seeds.rbegin(), 1 << 30);
    rules.SeedStyle = SeedStyle::UseFixed;
    EXPECT_THAT(SeedsOf(Tournament(rules)), ElementsAre(7));
}

TEST_F(Tournaments, WithoutTeamsItEndsWithoutAWinner) {
    rules.Teams->clear();
    const Tournament& tournament = HoldTournament(rules);
    EXPECT_EQ(tournament.State, Tournament::TournamentStateEnum::Complete);
    EXPECT_TRUE(tournament.GetWinningTeams().empty());
    EXPECT_FALSE(tournament.IsTieBreaker);
}

TEST_F(Tournaments, TheExampleStartsOneAndAnotherStartReplacesItWithFreshBombs) {
    const std::string example = Example();
    std::filesystem::create_directories(Folder / "work");
    std::filesystem::current_path(Folder / "work");
    std::ofstream("tournamentSettings.xml") << example;
    manager.Initialize();
    ASSERT_TRUE(manager.IsRunningTournament());
    EXPECT_EQ(manager.CurrentTournament->Teams.back().Name, "Wire & Pliers");
    for (const std::string& id : manager.CurrentTournament->Settings.MissionIDs)
        EXPECT_TRUE(missions.GetMission(id)) << id;
    EXPECT_FALSE(Read("tournamentSettings.xml"));

    const std::set<int> firstBombs = SeedsOf(*manager.CurrentTournament);
    PlayTurns({10});
    manager.Initialize();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Abandoning")));
    EXPECT_EQ(manager.CurrentTournament->GetScore(manager.CurrentTournament->Teams[0]), 0);
    EXPECT_NE(SeedsOf(*manager.CurrentTournament), firstBombs);
}

TEST_F(Tournaments, ABadFileStartsNoneSaysWhyAndStaysAsItIs) {
    std::string said;
    engine::Logger::SetRoute(engine::Logger::Route::Nowhere);
    engine::Console::OnMessage.Add(
        this, [&said](const std::string& text, const std::string&, engine::LogType) { said += text; });
    const std::tuple<std::string, std::string, std::string> cases[] = {{"</Teams>", "</Team>", "Could not read"},
                                                                       {"Snake", "Adder", "Adder"},
                                                                       {"Harbor Cup", "", "<Name>"},
                                                                       {"Short Fuses", "", "<Teams>"},
                                                                       {"onestepup", "", "<MissionIDs>"},
                                                                       {"pickupthepace", "", "<TieBreakerMissionID>"},
                                                                       {"true", "false", ""}};
    for (const auto& [good, bad, reason] : cases) {
        std::string file = Example();
        Write("tournamentSettings.xml", file.replace(file.find(good), good.size(), bad));
        said.clear();
        manager.Initialize();
        EXPECT_TRUE(manager.Initialized() && !manager.IsActive && !manager.CurrentTournament) << good;
        EXPECT_THAT(said, HasSubstr(reason));
        EXPECT_EQ(said.empty(), reason.empty());
        EXPECT_EQ(Read("tournamentSettings.xml"), file);
    }
    engine::Console::OnMessage.Remove(this);
}

}  // namespace
