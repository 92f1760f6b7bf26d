#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Keeps its object, and all below it, out of static batches.
class ExcludeFromStaticBatch : public engine::Component {
    BOOST_DESCRIBE_CLASS(ExcludeFromStaticBatch, (engine::Component), (), (), ())
};

/// Chooses the objects of a room or a bomb that the engine prepares as a static batch.
class StaticCombiner {
public:
    /// Batches what lies below the root.
    static void CombineStatic(engine::GameObject& root);
    /// Appends every descendant that is not excluded, parents first.
    static void AddStaticChildren(const engine::GameObject& go, std::vector<engine::GameObject*>& list);
};

}  // namespace game
