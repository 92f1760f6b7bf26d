#include "menus/panels/ResultPanel.h"

#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Util.h"
#include "platform/localization/Localization.h"
#include "progress/Mission.h"
#include "progress/RecordManager.h"

namespace game {
namespace {

/// A mod's module has a name in place of a term.
std::string Translated(const std::string& term) {
    return Localization::TermExists(term) ? Localization::GetLocalizedString(term) : term;
}

std::string FormattedTimeLeft(const GameRecord& record) {
    return Util::GetResultsFormattedTimeRemaining(std::max(record.TimeRemaining(), 0.0f));
}

std::string CauseOf(const GameRecord& record) {
    if (record.Result == GameResultEnum::ExplodedDueToTime) return Translated("Panels/cause_time");
    const int strikes = record.GetStrikeCount();
    if (record.Result != GameResultEnum::ExplodedDueToStrikes || strikes == 0) return {};
    return Translated(record.Strikes[strikes - 1]->GetComponentNameTerm());
}

/// Bombs made to measure differ from one another, so their times do not compare.
std::string BestTimeOf(const GameRecord& record) {
    const RecordManager& records = RecordManager::Instance();
    const auto best = record.FreeplaySettings ? nullptr : records.GetBestRecordForMission(record.MissionID);
    if (!best) return {};
    return records.IsBestRecord(record) ? Translated("Panels/best_new") : FormattedTimeLeft(*best);
}

bool IsSolvable(ComponentTypeEnum type) {
    using enum ComponentTypeEnum;
    return !std::ranges::count(std::array{Empty, Timer, NeedyVentGas, NeedyCapacitor, NeedyKnob, NeedyMod}, type);
}

void ShowRow(engine::Label& value, std::string text) {
    value.Owner().Parent()->SetActive(!text.empty());
    value.Content = std::move(text);
}

void ShowShare(engine::Label& value, int part, int whole) {
    Localization::SetParameter("PART", std::to_string(part), value.Owner());
    Localization::SetParameter("WHOLE", std::to_string(whole), value.Owner());
}

}  // namespace

ENGINE_REGISTER(ResultPanel);

void ResultPanel::Show(const GameRecord& record, const Mission& mission, PostGameRoom::OnDismissEvent handler) {
    onDismiss = std::move(handler);
    const bool isDefused = record.Result == GameResultEnum::Defused;
    Quit->Owner().SetActive(AbstractPlatformUtil::Instance().ShowQuitButton());
    Open(isDefused ? *Continue : *Retry);

    Defused->SetActive(isDefused);
    Exploded->SetActive(!isDefused);
    MissionName->Content = Translated(mission.DisplayNameTerm);
    ShowRow(*TimeRemaining, FormattedTimeLeft(record));
    ShowShare(*Modules, record.ModuleSolveCount, std::ranges::count_if(record.Components, IsSolvable));
    ShowShare(*Strikes, record.GetStrikeCount(), std::ssize(record.Strikes));
    ShowRow(*Cause, CauseOf(record));
    ShowRow(*BestTime, BestTimeOf(record));
}

void ResultPanel::OnChosen(const engine::Button& button) {
    if (&button == Quit) return SceneManager::Instance->QuitGame();
    if (onDismiss) onDismiss(&button == Retry ? PostGameRoom::UserAction::Retry : PostGameRoom::UserAction::Continue);
}

}  // namespace game
