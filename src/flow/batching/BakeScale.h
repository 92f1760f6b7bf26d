#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Moves its object's scale into its mesh and box colliders when it is created. Normals stay as they are.
class BakeScale : public engine::Component {
public:
    bool IncludeChildren = false;

    static void Bake(engine::GameObject& go, bool includeChildren);
    void TestBake() { Bake(Owner(), IncludeChildren); }

private:
    void OnCreated() override { TestBake(); }

    BOOST_DESCRIBE_CLASS(BakeScale, (engine::Component), (IncludeChildren, TestBake), (), ())
};

}  // namespace game
