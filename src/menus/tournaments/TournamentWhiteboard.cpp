#include "menus/tournaments/TournamentWhiteboard.h"

#include "engine/Engine.h"
#include "menus/tournaments/ScoreTable.h"
#include "menus/tournaments/TournamentDetailPage.h"
#include "platform/localization/Localization.h"
#include "progress/missions/MissionManager.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {

ENGINE_REGISTER(TournamentWhiteboard);

void TournamentWhiteboard::UpdateState() {
    using enum Tournament::TournamentStateEnum;
    if (!TournamentManager::Instance().IsRunningTournament()) return;
    const Tournament& tournament = *TournamentManager::Instance().CurrentTournament;
    TitleText->Content = tournament.Name();
    ScoreboardTable->UpdateTable(tournament);
    TournamentDetailPage->Owner().SetActive(tournament.State == InProgress);
    StartButton->SetActive(tournament.State == InProgress);
    switch (tournament.State) {
        case NotStarted: return Announce("Tournament/label_tournamentNotStarted");
        case InProgress: return ShowNextTurn(tournament);
        case Complete: return ShowWinner(tournament);
    }
}

void TournamentWhiteboard::ShowNextTurn(const Tournament& tournament) const {
    const TournamentRound& round = *tournament.CurrentRound();
    Announce("Tournament/label_nextUp", round.CurrentTeam->Name);
    TournamentDetailPage->SetMission(MissionManager::Instance().GetMission(round.MissionID), round.MissionID);
    TournamentDetailPage->SetRound(tournament);
}

void TournamentWhiteboard::ShowWinner(const Tournament& tournament) const {
    const std::vector<const TournamentTeam*> winners = tournament.GetWinningTeams();
    if (winners.empty())
        Announce("Tournament/label_noTeamsFound");
    else
        Announce("Tournament/label_teamWins", winners.front()->Name);
    TournamentDetailPage->SetMission(nullptr);
}

void TournamentWhiteboard::Announce(const std::string& term, const std::string& teamName) const {
    Localization::SetParameter("TEAM_NAME", teamName, NextRoundText->Owner());
    Localization::SetTerm(term, NextRoundText->Owner());
}

}  // namespace game
