#pragma once

#include "engine/scene/Component.h"
#include "flow/pacing/PacingAction.h"

namespace game {

struct Mission;

/// Fires the room's pacing actions during a round: now and then while the player is doing well, each once at most, and
/// when the last minute of a bomb begins.
class PaceMaker : public engine::Component {
public:
    static constexpr float MIN_SECONDS_BETWEEN_IDLE_ACTIONS = 20;
    static constexpr float MAX_SECONDS_BETWEEN_IDLE_ACTIONS = 60;

    /// What is left for this round, and the wait for the next idle moment.
    std::vector<PacingAction> Actions;
    float SecondsUntilNextIdleAction = 0;

    void StartRound(const Mission& mission);
    void EndRound();
    /// Hears the clock of each bomb.
    void OnTimerTick(int elapsed, int secondsRemaining);

    /// From 0 to 1, by modules solved, strikes and time left.
    static float CalculatePlayerSuccessRating();

private:
    void OnCreated() override;
    void OnStep() override;

    static std::vector<PaceEvent> GetValidPacingEventTypes(const Mission& mission);
    void PopulatePacingActions(const Mission& mission);
    void DrawIdleWait();
    void ExecuteRandomIdleAction();
    void ExecuteRandomAction(PaceEvent eventType);
    static void ExecuteAction(const PacingAction& action);

    bool isActive = false;
    bool hasTickedLastMinute = false;
    float playerSuccessRating = 0;
};

}  // namespace game
