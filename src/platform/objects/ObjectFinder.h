#pragma once

#include "engine/scene/World.h"

namespace game {

/// Looks over all loaded scenes.
class ObjectFinder {
public:
    static std::vector<engine::GameObject*> GetActiveRootObjectsInScene() {
        std::vector<engine::GameObject*> active;
        std::ranges::copy_if(engine::World::Roots(), std::back_inserter(active), &engine::GameObject::IsActiveSelf);
        return active;
    }
};

}  // namespace game
