#pragma once

#include <string>

namespace game {

/// Bounds a loop that presses and looks until its goal holds, so that a game that does not answer fails the case
/// instead of hanging it.
class Attempts {
public:
    static constexpr int LIMIT = 600;

    /// The goal completes the sentence "The defuser gave up trying to ...".
    explicit Attempts(std::string goal, int limit = LIMIT) : goal(std::move(goal)), limit(limit) {}

    /// Whether to try again. Not while the game changes its state, as it does from the moment a bomb is solved or
    /// lost, and not beyond the limit, which is an error.
    bool Next();
    /// For a loop that leads through such changes.
    bool NextInAnyState();

private:
    std::string goal;
    int limit;
    int count = 0;
};

}  // namespace game
