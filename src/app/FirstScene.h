#pragma once

namespace game {

struct LaunchOptions;

/// Where a run begins. The game's own scenes need all that the first of them sets up, so each is reached through
/// that: the title, the setup room, or the chosen round. So is one with an `AfterStartUp`. Any other scene stands by
/// itself.
class FirstScene {
public:
    /// Whether the run goes through the game's own scenes. Throws a `UsageError` for a scene that does not exist.
    static bool IsTheGame(const LaunchOptions& options);
    /// The scene is there after the next frame. In a test run, the fixtures start the rounds.
    static void Load(const LaunchOptions& options);
};

}  // namespace game
