#pragma once

#include <functional>
#include <string>

namespace game {

/// Ways past what comes before a round, for the command line and for tests. None marks anything as seen.
struct ShortCut {
    /// Leaves out the title, the first-run screens and the loading scene, for as long as it is set.
    static inline bool SkipsScreens = false;
    /// With a name, the start-up leads to that scene in place of its own choice, once.
    static inline std::string Scene;
    /// With this, the start-up leads straight into a round. It sets the launch parameters of `GameplayState` when the
    /// player's files have been read, and is called once.
    static inline std::function<void()> ChooseRound;
    /// The same for a mod's mission, which is there only when the mod manager is left: that then leads to the round.
    static inline std::function<void()> ChooseRoundOfMod;

    static bool SkipsTitle() { return SkipsScreens || ChooseRound; }
};

}  // namespace game
