#pragma once

#include <string>
#include <vector>

namespace game {

/// What a developer starts by hand in one of the scenes of `content/scenes/dev/`. A command is "Component.Method": a
/// described method of a component that the scene's file holds. One that takes a `std::string` is
/// "Component.Method=TEXT".
class DevCommands {
public:
    /// Sorted; those that take a text end with "=".
    static std::vector<std::string> In(const std::string& scene);
    /// Runs the commands when the scene is up, each on the first active component of its class, and each to its end
    /// before the next.
    static void Start(std::string scene, std::vector<std::string> commands, float secondsAfter);
    /// The commands have ended, and the time after them has passed.
    static bool AreDone();
};

}  // namespace game
