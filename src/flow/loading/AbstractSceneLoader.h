#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"

namespace game {

/// Changes scenes while the game runs. A load has two halves, so that a caller can fade or wait between them:
/// the scene is read with its activation held back, and then let go.
class AbstractSceneLoader : public engine::Component {
public:
    virtual void Initialize() = 0;
    virtual void StartSceneLoad(const std::string& sceneName) = 0;
    virtual void FinishSceneLoad() = 0;
    /// Whether the scene is ready to be let go.
    virtual bool IsLoadComplete() const = 0;

    /// Both halves in one call.
    void LoadScene(const std::string& sceneName);
    /// From the start of a load until the scene is active.
    bool IsLoading() const { return loadAsyncOperation && !loadAsyncOperation->IsDone; }

protected:
    /// Asks the engine for the scene, and holds its activation back.
    void BeginEngineLoad(const std::string& sceneName);

    std::shared_ptr<engine::SceneLoad> loadAsyncOperation;
};

}  // namespace game
