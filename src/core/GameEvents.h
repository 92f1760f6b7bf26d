#pragma once

#include "engine/scene/Event.h"
#include "flow/SceneManager.h"

namespace game {

/// Changes of the game as a whole.
struct GameEvents {
    /// Raised with the new state before the scene manager takes it.
    static inline engine::Event<void(SceneManager::State state)> OnGameStateChange;
    static inline engine::Event<void(bool enabled)> OnModsEnabled;
    static inline engine::Event<void(bool viewing)> OnViewManual;
};

}  // namespace game
