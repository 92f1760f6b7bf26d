#pragma once

#include "engine/scene/Event.h"

namespace game {

/// What the player keeps, as a whole. Each manager knows its own files.
class PlayerData {
public:
    /// For whoever holds changes back for a while.
    static inline engine::Event<void()> OnSaving;

    /// Writes whatever has changed and is not on disk yet. Runs by itself when the game is paused, and when it ends.
    static void Save();
    /// For a game that gets the data folder from another one: adds what was played and set here to what that one has
    /// left, and saves both.
    static void Join();
};

}  // namespace game
