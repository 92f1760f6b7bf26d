#include "menus/results/ResultMissionPages.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/scene/PrototypeCheck.h"
#include "manual/binder/BinderForms.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/MissionIdentifierText.h"
#include "menus/widgets/TypewrittenText.h"
#include "progress/RecordManager.h"
#include "progress/missions/MissionManager.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {

ENGINE_REGISTER(ResultMissionPage);
ENGINE_REGISTER(ResultDefusedPage);
ENGINE_REGISTER(ResultExplodedPage);
ENGINE_REGISTER(ResultTournamentPage);

const bool CHECKS_TOURNAMENT_RESULT = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (const auto* page = object.GetComponent<ResultTournamentPage>())
        engine::RequireReference(page->CauseOfExplosion, "ResultTournamentPage", "CauseOfExplosion");
});

void ResultMissionPage::ShowFacts(const GameRecord& record) {
    const auto mission = MissionManager::Instance().GetMission(record.MissionID);
    if (!mission) return MissionName->SetTerm("BombBinder/error_missionNotFound", record.MissionID);
    const GeneratorSetting& setting = mission->GeneratorSetting;
    MissionName->SetTerm(mission->DisplayNameTerm);
    InitialTime->Content = forms::MinutesAndSeconds(setting.TimeLimit);
    forms::FillModuleCount(*NumModules, setting.GetComponentCount());
    forms::FillStrikeCount(*NumStrikes, setting.NumStrikes);
}

void ResultDefusedPage::ShowFacts(const GameRecord& record) {
    ResultMissionPage::ShowFacts(record);
    isBestRecord = RecordManager::Instance().IsBestRecord(record);
    hasAddedStarToRemainingTime = false;
}

engine::Task ResultDefusedPage::DisplayTask() {
    co_await ResultMissionPage::DisplayTask();
    if (!isBestRecord) co_return;
    co_await engine::Seconds(AfterRemainingTimePause);
    AddStar();
    RemainingTime->PlaySound();
    co_await engine::Seconds(AfterRemainingTimeStarPause);
    co_await Type(*NewBestTime);
}

void ResultDefusedPage::ImmediatelyShow() {
    ResultMissionPage::ImmediatelyShow();
    if (!isBestRecord) return;
    AddStar();
    NewBestTime->ImmediatelyShowText();
}

void ResultDefusedPage::AddStar() {
    if (std::exchange(hasAddedStarToRemainingTime, true)) return;
    RemainingTime->SetFullText(RemainingTime->FullText() + '*');
    RemainingTime->ImmediatelyShowText();
}

void ResultTournamentPage::ShowResultsPage(OnDismissEvent handler, float delayBeforeInteractionAllowed) {
    const auto thenNextTurn = [handler = std::move(handler)](UserAction action) {
        if (handler) handler(action);
        const TournamentManager& tournaments = TournamentManager::Instance();
        if (tournaments.IsRunningTournament()) tournaments.CurrentTournament->StartNextTurn();
    };
    ResultMissionPage::ShowResultsPage(thenNextTurn, delayBeforeInteractionAllowed);
}

void ResultTournamentPage::ShowFacts(const GameRecord& record) {
    ResultMissionPage::ShowFacts(record);
    isDefused = record.Result == GameResultEnum::Defused;
    if (!stamp) return;
    stamp->Owner().SetActive(false);
    stamp->Show(isDefused ? BombBinderStamp::StampTypeEnum::Defused : BombBinderStamp::StampTypeEnum::Exploded);
}

}  // namespace game
