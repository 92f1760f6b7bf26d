#include "flow/pacing/PaceMaker.h"

#include "core/Bomb.h"
#include "core/BombEvents.h"
#include "core/TimerComponent.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/rooms/GameplayRoom.h"
#include "flow/states/GameplayState.h"
#include "platform/localization/Localization.h"
#include "progress/missions/Mission.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {
namespace {

using engine::Clamp01;
using engine::Random;

const engine::Logger paceMakerLog("PaceMaker");

constexpr int LAST_MINUTE = 60;
constexpr float CHANCE_TO_SKIP = 0.1f;
constexpr float DOING_WELL = 0.5f;

GameplayState& Round() {
    return *SceneManager::Instance->GameplayState;
}

}  // namespace

void PaceMaker::OnCreated() {
    const auto rate = [this](BombComponent&, bool) { playerSuccessRating = CalculatePlayerSuccessRating(); };
    BombComponentEvents::OnComponentStrike.Add(this, rate);
    BombComponentEvents::OnComponentPass.Add(this, rate);
}

void PaceMaker::StartRound(const Mission& mission) {
    paceMakerLog.Debug("Round start! Mission: {0} Pacing Enabled: {1}",
                       Localization::GetLocalizedString(mission.DisplayNameTerm), mission.PacingEventsEnabled);
    isActive = true;
    hasTickedLastMinute = false;
    DrawIdleWait();
    PopulatePacingActions(mission);
    if (Round().Bomb()) engine::Ptr(Round().Bomb()->GetTimer())->TimerTick.Add(this, &PaceMaker::OnTimerTick);
}

void PaceMaker::EndRound() {
    paceMakerLog.Debug("Round over.");
    isActive = false;
}

void PaceMaker::OnStep() {
    if (!isActive) return;
    SecondsUntilNextIdleAction -= engine::Time::Delta();
    if (SecondsUntilNextIdleAction > 0) return;
    ExecuteRandomIdleAction();
    DrawIdleWait();
}

void PaceMaker::OnTimerTick(int, int) {
    // When one bomb is defused, another may have more time, and comes to a last minute of its own.
    const bool isLastMinute = Round().GetTimeRemaining() < LAST_MINUTE + 1;
    if (std::exchange(hasTickedLastMinute, isLastMinute) == isLastMinute) return;
    if (isLastMinute)
        ExecuteRandomAction(PaceEvent::OneMinuteLeft);
    else
        Round().Room->TurnOffEmergencyLights();
}

std::vector<PaceEvent> PaceMaker::GetValidPacingEventTypes(const Mission& mission) {
    using PacingEventsEnum = TournamentSettings::PacingEventsEnum;
    const TournamentManager& tournaments = TournamentManager::Instance();
    const PacingEventsEnum forced = tournaments.IsRunningTournament()
                                        ? tournaments.CurrentTournament->Settings.PacingEvents
                                        : PacingEventsEnum::Default;
    if (forced == PacingEventsEnum::ForceOneMinuteLeftOnly) return {PaceEvent::OneMinuteLeft};
    // ForceNone leaves it to the mission, like Default; tournaments have been played that way.
    if (forced != PacingEventsEnum::ForceAll && !mission.PacingEventsEnabled) return {};
    return {PaceEvent::Idle_DoingWell, PaceEvent::OneMinuteLeft};
}

void PaceMaker::PopulatePacingActions(const Mission& mission) {
    const std::vector<PaceEvent> valid = GetValidPacingEventTypes(mission);
    std::vector<std::string> names;
    for (const PaceEvent type : valid) names.push_back(engine::NameOf(type));
    paceMakerLog.Debug("Valid pacing events: {0}", fmt::join(names, ","));

    Actions = Round().Room->PacingActions;
    const auto removed = std::erase_if(
        Actions, [&](const PacingAction& action) { return !std::ranges::count(valid, action.EventType); });
    paceMakerLog.Debug("Removed {0} pacing events.", removed);
}

void PaceMaker::DrawIdleWait() {
    SecondsUntilNextIdleAction =
        Random::Logic().Range(MIN_SECONDS_BETWEEN_IDLE_ACTIONS, MAX_SECONDS_BETWEEN_IDLE_ACTIONS);
    paceMakerLog.Debug("Next idle action in {0} seconds.", SecondsUntilNextIdleAction);
}

void PaceMaker::ExecuteRandomIdleAction() {
    playerSuccessRating = CalculatePlayerSuccessRating();
    if (Random::Logic().Value() < CHANCE_TO_SKIP)
        paceMakerLog.Debug("Skipping random idle action for variety's sake.");
    else if (playerSuccessRating > DOING_WELL)
        ExecuteRandomAction(PaceEvent::Idle_DoingWell);
}

void PaceMaker::ExecuteRandomAction(PaceEvent eventType) {
    paceMakerLog.Debug("Executing random action of type {0}", engine::NameOf(eventType));
    std::vector<std::vector<PacingAction>::iterator> candidates;
    for (auto action = Actions.begin(); action != Actions.end(); ++action)
        if (action->EventType == eventType) candidates.push_back(action);
    if (candidates.empty()) {
        paceMakerLog.Debug("No pacing actions of type {0} found.", engine::NameOf(eventType));
        return;
    }
    const auto drawn = candidates[Random::Logic().Index(candidates.size())];
    const PacingAction action = *drawn;
    if (eventType != PaceEvent::OneMinuteLeft) Actions.erase(drawn);  // each bomb has a last minute
    ExecuteAction(action);
}

void PaceMaker::ExecuteAction(const PacingAction& action) {
    if (!action.Action) {
        paceMakerLog.Error("Tried to execute pacing action {0}, but action was null!", action.Name);
        return;
    }
    action.Action();
    paceMakerLog.Debug("Executing {0} at {1}", action.Name, engine::Time::Now());
}

float PaceMaker::CalculatePlayerSuccessRating() {
    if (!Round().Bomb()) return 0;  // a mod may have taken it away
    const Bomb& bomb = *Round().Bomb();
    const auto share = [](int part, int whole) { return static_cast<float>(part) / static_cast<float>(whole); };
    const int solvable = bomb.GetSolvableComponentCount(), solved = bomb.GetSolvedComponentCount();
    const int strikes = bomb.NumStrikes, limit = bomb.NumStrikesToLose;

    const float bySolved = solvable < 2 || solved >= solvable ? 1 : Clamp01(share(solved, solvable - 1)) * 0.5f;
    const float byStrikes = strikes >= limit || limit < 2 ? 0 : Clamp01(1 - share(strikes, limit - 1)) * 0.3f;
    const float byTime = bomb.TotalTime <= LAST_MINUTE
                             ? 0
                             : Clamp01(engine::Ptr(bomb.GetTimer())->TimeRemaining / bomb.TotalTime) * 0.2f;
    const float rating = Clamp01(bySolved + byStrikes + byTime);
    paceMakerLog.Debug("PlayerSuccessRating: {0} (Factors: solved: {1}, strikes: {2}, time: {3})", rating, bySolved,
                       byStrikes, byTime);
    return rating;
}

}  // namespace game
