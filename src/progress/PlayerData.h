#pragma once

namespace game {

/// What the player keeps, as a whole. Each manager knows its own files.
class PlayerData {
public:
    /// Writes whatever has changed and is not on disk yet.
    static void Save();
    /// For a game that gets the data folder from another one: adds what was played and set here to what that one has
    /// left, and saves both.
    static void Join();
};

}  // namespace game
