#pragma once

#include "progress/missions/Mission.h"

namespace game {

struct LaunchOptions;

/// The round that the command line asks for: a mission by its name, a bomb by its measures, with a seed alone the
/// first mission, or, when it says nothing, the first one that the player has not beaten.
class ChosenRound {
public:
    /// Throws a `UsageError` for a mission that cannot be played.
    static Mission Find(const LaunchOptions& options);
    /// Makes it the round that the gameplay scene plays.
    static void Choose(const LaunchOptions& options);
    /// Throws where only a player could lead on to it: in the setup room's scene, and at the warning about mods.
    static void CheckWayThere();
    /// Runs the game until its countdown runs. A mod's mission is there only when the game has loaded its mods.
    static void BeginThatOfMod();
};

}  // namespace game
