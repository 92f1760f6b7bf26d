#pragma once

#include "engine/scene/Component.h"

namespace game {

class HoldableTarget;

/// A place in a room where a holdable is put, with the target that it uses and its cell in the room's grid.
class HoldableSpawnPoint : public engine::Component {
public:
    engine::Ptr<game::HoldableTarget> HoldableTarget;
    int SelectableIndexX = 0;
    int SelectableIndexY = 0;

    /// Makes `spawn` a spawn point, with a new target at that pose in the world.
    static HoldableSpawnPoint& CreateHoldableSpawnPoint(engine::GameObject& spawn, engine::Vec3 position,
                                                        engine::Quat rotation, int animationIndex, int x, int y);

    BOOST_DESCRIBE_CLASS(HoldableSpawnPoint, (engine::Component), (HoldableTarget, SelectableIndexX, SelectableIndexY),
                         (), ())
};

}  // namespace game
