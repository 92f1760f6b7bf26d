#pragma once

#include "flow/loading/AbstractSceneLoader.h"

namespace game {

/// Loads the scenes that come with the game.
class GenericSceneLoader : public AbstractSceneLoader {
public:
    void Initialize() override {}
    void StartSceneLoad(const std::string& sceneName) override { BeginEngineLoad(sceneName); }
    void FinishSceneLoad() override { loadAsyncOperation->AllowActivation = true; }
    bool IsLoadComplete() const override { return loadAsyncOperation && loadAsyncOperation->IsRead; }
};

}  // namespace game
