#pragma once

#include <functional>
#include <memory>
#include <string>

namespace engine {

class GameObject;
class Preload;

/// One request to load a scene.
struct SceneLoad {
    enum class Mode { Replace, Beside };

    std::string Name;
    Mode How = Mode::Replace;
    /// While this is off, the scene is read and then waits.
    bool AllowActivation = true;
    /// Runs after the new scene's "created" hooks and before its first frame.
    std::function<void()> OnCompleted;
    /// Gets what the scene could not be read for. Without it, that is logged.
    std::function<void(const std::exception&)> OnFailed;

    bool IsRead = false;
    bool IsDone = false;               ///< also when the scene could not be read
    std::shared_ptr<Preload> Reading;  ///< while it is read in the background
};

/// Loads the scenes of `content/scenes/`. All changes of scene happen at the end of a frame: what is replaced is
/// destroyed, but for the objects that are kept, and the new one's objects are created together.
class Scenes {
public:
    /// Asks for a scene; switch the request's `AllowActivation` off to have it read in the background.
    static std::shared_ptr<SceneLoad> Load(const std::string& name, SceneLoad::Mode how = SceneLoad::Mode::Replace);
    /// The scene that last replaced the others.
    static const std::string& ActiveName();

private:
    friend class Application;

    static void SwitchIfDue();
    static void Advance(const std::shared_ptr<SceneLoad>& load);
    /// No worker may be left when the program ends.
    static void DropRequests();
    static void Activate(const SceneLoad& load, const GameObject& prototype);
};

}  // namespace engine
