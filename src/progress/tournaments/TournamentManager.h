#pragma once

#include <memory>

#include "engine/scene/Event.h"

namespace game {

struct GameRecord;

enum class PacingEventsEnum { Default, ForceNone, ForceOneMinuteLeftOnly, ForceAll };

/// Where the rest of the game asks whether rounds are played for a local tournament, and hands in their results.
class TournamentManager {
public:
    static TournamentManager& Instance() {
        static TournamentManager instance;
        return instance;
    }

    bool IsActive = false;
    /// The running tournament listens here.
    engine::Event<void(const std::shared_ptr<GameRecord>&)> OnGameResult;
    engine::Event<void()> OnNextTurn;
    /// What the running tournament's settings say.
    PacingEventsEnum PacingEvents = PacingEventsEnum::Default;

    bool IsRunningTournament() const { return IsActive && OnGameResult; }
    PacingEventsEnum ForcedPacingEvents() const {
        return IsRunningTournament() ? PacingEvents : PacingEventsEnum::Default;
    }
    void StartNextTurn() const { OnNextTurn(); }
    void RecordGameResult(const std::shared_ptr<GameRecord>& record) const { OnGameResult(record); }
};

}  // namespace game
