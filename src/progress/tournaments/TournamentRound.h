#pragma once

#include <boost/describe/enum.hpp>
#include <deque>
#include <map>
#include <memory>
#include <string>

namespace game {

class Tournament;
struct GameRecord;

/// Known by its address, since two teams may have one name.
struct TournamentTeam {
    std::string Name;
};

/// One mission, which every team plays once.
class TournamentRound {
public:
    enum class TournamentRoundStateEnum { NotStarted, InProgress, Complete };
    BOOST_DESCRIBE_NESTED_ENUM(TournamentRoundStateEnum, NotStarted, InProgress, Complete)

    /// Draws the seeds.
    TournamentRound(std::string missionID, const Tournament& tournament);

    std::string MissionID;
    // The teams lie in one array, so these are in team order.
    std::map<const TournamentTeam*, int> Seeds;
    std::map<const TournamentTeam*, std::shared_ptr<const GameRecord>> Results;  ///< empty until the team has played
    TournamentRoundStateEnum State = TournamentRoundStateEnum::NotStarted;
    const TournamentTeam* CurrentTeam = nullptr;  ///< none before the first turn and after the last

    void Start(std::deque<const TournamentTeam*> teams);
    void NextTurn();
    void FinishRound();
    /// For the current team, whose turn goes on.
    void RecordGameResult(std::shared_ptr<const GameRecord> record);

    /// Of the current team's bomb.
    int GetSeed() const;
    int GetScore(const TournamentTeam& team) const;
    std::string GetScoreboardString(const TournamentTeam& team) const;
    std::string ToString() const;

private:
    const GameRecord* ResultOf(const TournamentTeam& team) const;
    /// A call in another state is logged, and carried out all the same.
    void Expect(TournamentRoundStateEnum expected, const char* operation) const;

    std::deque<const TournamentTeam*> turnOrder;  ///< those still to play
};

}  // namespace game
