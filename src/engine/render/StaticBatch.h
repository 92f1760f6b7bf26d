#pragma once

#include <vector>

namespace engine {

class GameObject;

/// Every picture is merged into a few draw calls, whether its parts move or not, so nothing is ever frozen into a
/// batch: a part can still be hidden, moved or given another material.
class StaticBatch {
public:
    /// Does now, while the player waits anyway, the work that the objects' meshes would need when they first show.
    static void Combine(const std::vector<GameObject*>& objects);
};

}  // namespace engine
