#pragma once

#include <string>

namespace game {

struct GameRecord;

/// How a game is scored. A team that has not played has no record.
class TournamentUtil {
public:
    /// Nothing unless the bomb was defused.
    static int GetScore(const GameRecord* record);
    /// A point for each whole second, and at least one.
    static int GetScore(float secondsRemaining);
    /// "-" before the game, "X" for a bomb that was not defused, else the score.
    static std::string GetScoreboardStringFromRecord(const GameRecord* record);
};

}  // namespace game
