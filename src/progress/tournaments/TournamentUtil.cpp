/*
 * Turns a game's record into points and into its text on the scoreboard.
 */
#include "progress/tournaments/TournamentUtil.h"

#include <algorithm>

#include "progress/GameRecord.h"

namespace game {

int TournamentUtil::GetScore(const GameRecord* record) {
    return record && record->Result == GameResultEnum::Defused ? GetScore(record->TimeRemaining()) : 0;
}

int TournamentUtil::GetScore(float secondsRemaining) {
    // The cast drops the fraction: 42.9 seconds give 42, while 0.4 gives 0 and is raised to 1.
    return std::max(1, static_cast<int>(secondsRemaining));
}

std::string TournamentUtil::GetScoreboardStringFromRecord(const GameRecord* record) {
    if (!record) return "-";
    return record->Result == GameResultEnum::Defused ? std::to_string(GetScore(record)) : "X";
}

}  // namespace game
