#pragma once

#include <memory>

#include "engine/scene/Event.h"

namespace game {

struct GameRecord;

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

    bool IsRunningTournament() const { return IsActive && OnGameResult; }
    void RecordGameResult(const std::shared_ptr<GameRecord>& record) const { OnGameResult(record); }
};

}  // namespace game
