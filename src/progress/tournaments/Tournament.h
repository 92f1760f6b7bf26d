#pragma once

#include "progress/tournaments/TournamentRound.h"
#include "progress/tournaments/TournamentSettings.h"

namespace game {

/// Teams that take turns at the same missions on one machine. The highest total wins; while it is shared, everybody
/// plays a tie-breaker, in which the totals begin anew.
class Tournament {
public:
    static constexpr std::size_t MAX_NUM_TEAMS = 5;
    static constexpr std::size_t MAX_NUM_ROUNDS = 4;

    enum class TournamentStateEnum { NotStarted, InProgress, Complete };
    BOOST_DESCRIBE_NESTED_ENUM(TournamentStateEnum, NotStarted, InProgress, Complete)

    explicit Tournament(TournamentSettings settings);
    Tournament(const Tournament&) = delete;  // the rounds point to the teams
    Tournament& operator=(const Tournament&) = delete;

    TournamentSettings Settings;
    const std::vector<TournamentTeam> Teams;
    std::vector<TournamentRound> Rounds;  ///< a tie-breaker takes the place of them all
    TournamentStateEnum State = TournamentStateEnum::NotStarted;
    int CurrentRoundIndex = 0;  ///< one past the last round at the end
    bool IsTieBreaker = false;

    void Start();
    /// Keeps it for the current team, whose turn goes on.
    void RecordGameResult(std::shared_ptr<const GameRecord> record);
    /// Goes on to the next team, the next round, a tie-breaker, or the end.
    void StartNextTurn();

    const std::string& Name() const { return Settings.Name; }
    int CurrentRoundDisplayNum() const { return CurrentRoundIndex + 1; }
    /// None after the last.
    const TournamentRound* CurrentRound() const;
    int NumRoundsComplete() const;
    int GetScore(const TournamentTeam& team) const;
    /// Those that share the highest total, in team order; empty only without teams.
    std::vector<const TournamentTeam*> GetWinningTeams() const;
    std::string ToString() const;

private:
    void NextRound();
    std::deque<const TournamentTeam*> GenerateTeamOrder() const;
    void UpdateState();
    void StartTieBreaker();

    int totalRoundsPlayed = 0;  ///< with the tie-breakers; the snake follows it
};

}  // namespace game
