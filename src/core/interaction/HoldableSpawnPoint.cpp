#include "core/interaction/HoldableSpawnPoint.h"

#include "core/interaction/HoldableTarget.h"
#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(HoldableSpawnPoint);

HoldableSpawnPoint& HoldableSpawnPoint::CreateHoldableSpawnPoint(engine::GameObject& spawn, engine::Vec3 position,
                                                                 engine::Quat rotation, int animationIndex, int x,
                                                                 int y) {
    engine::GameObject& target = engine::GameObject::Create("SpawnTarget", &spawn);
    target.SetPosition(position);
    target.SetRotation(rotation);

    auto& point = spawn.AddComponent<HoldableSpawnPoint>();
    point.HoldableTarget = &target.AddComponent<game::HoldableTarget>();
    point.HoldableTarget->AnimationIndex = animationIndex;
    point.SelectableIndexX = x;
    point.SelectableIndexY = y;
    return point;
}

}  // namespace game
