#include "devtools/DevCommands.h"

#include <set>

#include "engine/Engine.h"
#include "engine/scene/Scenes.h"
#include "flow/SceneManager.h"
#include "flow/loading/LoadingOverlay.h"
#include "flow/states/GameplayState.h"
#include "flow/states/SetupState.h"

namespace game {
namespace {

/// Enough for everything in a scene to start and take its first step.
constexpr int FRAMES_BEFORE_COMMANDS = 3;

std::optional<engine::TaskHandle> runningCommands;

/// Nothing is being loaded, and in the game's own rooms the setup room has faded in or the countdown runs.
bool IsSceneUp() {
    const SceneManager* scene = SceneManager::Instance;
    if (!scene) return !LoadingOverlay::Instance || !LoadingOverlay::Instance->IsVisible();
    if (scene->SetupState && scene->SetupState->IsReady()) return true;
    return scene->GameplayState && scene->GameplayState->RoundStarted();
}

engine::TaskHandle StartCommand(const std::string& command) {
    const std::size_t dot = command.find('.'), equals = command.find('=');
    const std::string method = command.substr(0, equals).substr(dot + 1);
    const std::any argument = equals == command.npos ? std::any() : command.substr(equals + 1);
    for (engine::Component* component : engine::World::FindComponents<engine::Component>())
        if (component->Class() && component->Class()->Name == command.substr(0, dot))
            return component->Invoke(method, argument);
    throw std::runtime_error("Nothing in the scene is active that could run " + command);
}

engine::Task RunCommands(std::string scene, std::vector<std::string> commands, float secondsAfter) {
    co_await engine::Until([&scene] { return engine::Scenes::ActiveName() == scene; });
    for (int frame = 0; frame < FRAMES_BEFORE_COMMANDS; ++frame) co_await engine::NextFrame();
    co_await engine::Until(&IsSceneUp);
    for (const std::string& command : commands) {
        const engine::TaskHandle running = StartCommand(command);
        co_await running;
        co_await engine::NextFrame();
    }
    co_await engine::RealSeconds(secondsAfter);
}

}  // namespace

std::vector<std::string> DevCommands::In(const std::string& scene) {
    std::set<std::string> commands;
    for (const auto* component : engine::Templates::GetScene(scene).GetComponentsInChildren<engine::Component>()) {
        if (!component->Class()) continue;
        for (const engine::Method& method : component->Class()->Methods)
            commands.insert(component->Class()->Name + "." + method.Name + (method.TakesArgument ? "=" : ""));
    }
    return {commands.begin(), commands.end()};
}

void DevCommands::Start(std::string scene, std::vector<std::string> commands, float secondsAfter) {
    engine::GameObject& host = engine::GameObject::Create("DevCommands");
    engine::World::KeepAcrossScenes(host);
    runningCommands = host.AddComponent<engine::Component>().StartTask(
        RunCommands(std::move(scene), std::move(commands), secondsAfter));
}

bool DevCommands::AreDone() {
    return runningCommands && !runningCommands->IsRunning();
}

}  // namespace game
