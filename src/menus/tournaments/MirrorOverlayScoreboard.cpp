#include "menus/tournaments/MirrorOverlayScoreboard.h"

#include "core/TimerComponent.h"
#include "engine/Engine.h"
#include "engine/ui/Label.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "menus/tournaments/ScoreTable.h"
#include "platform/localization/Localization.h"
#include "progress/RecordManager.h"
#include "progress/tournaments/TournamentManager.h"
#include "progress/tournaments/TournamentUtil.h"

namespace game {
namespace {

const Tournament* RunningTournament() {
    const TournamentManager& manager = TournamentManager::Instance();
    return manager.IsRunningTournament() ? manager.CurrentTournament.get() : nullptr;
}

const TimerComponent* TimerInPlay() {
    const GameplayState* round = GameplayState::Current();
    const TimerComponent* timer = round ? round->MostUrgentTimer() : nullptr;
    return timer && timer->Owner().IsActiveInHierarchy() && timer->text ? timer : nullptr;
}

}  // namespace

ENGINE_REGISTER(MidRoundScoreboard);
ENGINE_REGISTER(BetweenRoundScoreboard);
ENGINE_REGISTER(MirrorOverlayScoreboard);

void MidRoundScoreboard::OnEnabled() {
    const Tournament* tournament = RunningTournament();
    const TournamentRound* round = tournament ? tournament->CurrentRound() : nullptr;
    if (!round || !round->CurrentTeam) return;
    SetRoundTerm(*tournament, RoundText->Owner());
    TeamText->Content = round->CurrentTeam->Name;
    ScoreText->Content.clear();
}

void MidRoundScoreboard::SetRoundTerm(const Tournament& tournament, engine::GameObject& text) {
    Localization::SetParameter("ROUND_NUM", std::to_string(tournament.CurrentRoundDisplayNum()), text);
    if (tournament.IsTieBreaker)
        Localization::SetTerm("Tournament/label_tieBreakerRound", text);
    else if (tournament.CurrentRoundDisplayNum() < std::ssize(tournament.Rounds))
        Localization::SetTerm("Tournament/label_roundNum", text);
    else
        Localization::SetTerm("Tournament/label_finalRound", text);
}

void MidRoundScoreboard::OnLateStep() {
    const TimerComponent* timer = TimerInPlay();
    Canvas->SetActive(timer != nullptr);
    if (timer) ScoreText->Content = std::to_string(TournamentUtil::GetScore(timer->TimeRemaining));
}

void BetweenRoundScoreboard::OnEnabled() {
    const Tournament* tournament = RunningTournament();
    const std::shared_ptr<GameRecord> record = RecordManager::Instance().GetCurrentRecord();
    ScoreTable->Owner().SetActive(tournament != nullptr);
    SingleScoreText->Owner().SetActive(!tournament && record);
    if (tournament)
        ScoreTable->UpdateTable(*tournament);
    else
        Localization::SetParameter("SCORE", std::to_string(TournamentUtil::GetScore(record.get())),
                                   SingleScoreText->Owner());
}

void MirrorOverlayScoreboard::OnLateStep() {
    using enum SceneManager::State;
    if (!SceneManager::Instance) return;
    switch (SceneManager::Instance->CurrentState()) {
        case Gameplay: return ShowMidRound();
        case Setup:
        case PostGame: return ShowBetweenRound();
        case Transitioning: return;
        case Unlock:
        case ModManager:
        case Quitting: return HideAll();
    }
}

void MirrorOverlayScoreboard::Show(const engine::Component* board) const {
    MidRoundScoreboard->Owner().SetActive(board == MidRoundScoreboard.Get());
    BetweenRoundScoreboard->Owner().SetActive(board == BetweenRoundScoreboard.Get());
}

}  // namespace game
