#include "progress/tournaments/Tournament.h"

#include <algorithm>

#include "engine/data/Enums.h"
#include "engine/data/TypeOf.h"
#include "engine/log/Logger.h"

namespace game {
namespace {

using RoundState = TournamentRound::TournamentRoundStateEnum;

const engine::Logger tournamentLog("Assets.Scripts.Tournaments.Tournament");

std::vector<TournamentTeam> TakeTeams(TournamentSettings& settings) {
    if (!settings.Teams) settings.Teams = std::vector<std::string>{"Team A"};
    std::vector<TournamentTeam> teams;
    for (const std::string& name : *settings.Teams)
        if (teams.size() < Tournament::MAX_NUM_TEAMS) teams.push_back({name});
    return teams;
}

}  // namespace

Tournament::Tournament(TournamentSettings settings) : Settings(std::move(settings)), Teams(TakeTeams(Settings)) {
    for (const std::string& missionID : Settings.MissionIDs)
        if (Rounds.size() < MAX_NUM_ROUNDS) Rounds.emplace_back(missionID, *this);
}

void Tournament::Start() {
    if (State != TournamentStateEnum::NotStarted)
        tournamentLog.Error("Tournament state is {0}! Restarting...", engine::NameOf(State));
    CurrentRoundIndex = -1;
    NextRound();
}

void Tournament::RecordGameResult(std::shared_ptr<const GameRecord> record) {
    if (State == TournamentStateEnum::InProgress && CurrentRound())
        Rounds[CurrentRoundIndex].RecordGameResult(std::move(record));
    else
        tournamentLog.Error("Tournament state is {0}! Unable to accept GameRecord.", engine::NameOf(State));
}

void Tournament::StartNextTurn() {
    if (!CurrentRound()) return;
    TournamentRound& round = Rounds[CurrentRoundIndex];
    round.NextTurn();
    if (round.State != RoundState::Complete) return;
    ++totalRoundsPlayed;
    NextRound();
}

void Tournament::NextRound() {
    // Without teams a round is over as soon as it starts.
    do {
        ++CurrentRoundIndex;
        if (CurrentRound()) Rounds[CurrentRoundIndex].Start(GenerateTeamOrder());
    } while (CurrentRound() && Teams.empty());
    UpdateState();
}

std::deque<const TournamentTeam*> Tournament::GenerateTeamOrder() const {
    std::deque<const TournamentTeam*> order;
    for (const TournamentTeam& team : Teams) order.push_back(&team);
    if (Settings.TurnOrder == TournamentSettings::TurnOrderEnum::Snake && totalRoundsPlayed % 2 == 1)
        std::ranges::reverse(order);
    return order;
}

void Tournament::UpdateState() {
    if (NumRoundsComplete() < std::ssize(Rounds))
        State = TournamentStateEnum::InProgress;
    else if (GetWinningTeams().size() > 1)
        StartTieBreaker();
    else
        State = TournamentStateEnum::Complete;
}

void Tournament::StartTieBreaker() {
    Rounds = {TournamentRound(Settings.TieBreakerMissionID, *this)};
    State = TournamentStateEnum::NotStarted;
    IsTieBreaker = true;
    Start();
}

const TournamentRound* Tournament::CurrentRound() const {
    return CurrentRoundIndex >= 0 && CurrentRoundIndex < std::ssize(Rounds) ? &Rounds[CurrentRoundIndex] : nullptr;
}

int Tournament::NumRoundsComplete() const {
    return static_cast<int>(std::ranges::count(Rounds, RoundState::Complete, &TournamentRound::State));
}

int Tournament::GetScore(const TournamentTeam& team) const {
    int total = 0;
    for (const TournamentRound& round : Rounds) total += round.GetScore(team);
    return total;
}

std::vector<const TournamentTeam*> Tournament::GetWinningTeams() const {
    int highest = 0;
    for (const TournamentTeam& team : Teams) highest = std::max(highest, GetScore(team));
    std::vector<const TournamentTeam*> winners;
    for (const TournamentTeam& team : Teams)
        if (GetScore(team) == highest) winners.push_back(&team);
    return winners;
}

std::string Tournament::ToString() const {
    std::string text =
        fmt::format("Tournament: \"{0}\" State: [{1}]\nSettings: {2}\n{3}/{4} rounds complete.\n", Name(),
                    engine::NameOf(State), Settings.ToString(), NumRoundsComplete(), Rounds.size());
    if (const TournamentRound* round = CurrentRound(); round && round->CurrentTeam)
        text += fmt::format("CurrentRound: {0} CurrentTeam: {1}\n", CurrentRoundIndex, round->CurrentTeam->Name);
    for (std::size_t i = 0; i < Teams.size(); ++i)
        text += fmt::format("Team {0}: \"{1}\" Score: [{2}]\n", i, Teams[i].Name, GetScore(Teams[i]));
    for (std::size_t i = 0; i < Rounds.size(); ++i) text += fmt::format("Round {0}: {1}", i, Rounds[i].ToString());
    return text;
}

}  // namespace game
