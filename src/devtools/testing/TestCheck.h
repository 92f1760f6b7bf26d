#pragma once

#include <vector>

#include "progress/GameRecord.h"

namespace game {

/// Checks of the current round's record. One that does not hold fails the running case; the caller goes on.
class TestCheck {
public:
    /// The result is any of these.
    static void RoundResult(const std::vector<GameResultEnum>& expectedResults);
    static void NumStrikes(int expectedNumStrikes);
};

}  // namespace game
