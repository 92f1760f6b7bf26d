#include "flow/rooms/GameplayRoom.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableSpawnPoint.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "flow/lighting/ShadowInfo.h"

namespace game {

ENGINE_REGISTER(GameplayRoom);

void GameplayRoom::OnCreated() {
    SpawnObjects();
    UpdateQualityLevel();
}

engine::GameObject& GameplayRoom::SpawnHoldable(const engine::GameObject& holdableTemplate,
                                                const HoldableSpawnPoint& spawnPoint) {
    const engine::GameObject& place = spawnPoint.Owner();
    engine::GameObject& object = engine::Instantiate(holdableTemplate, place.Position(), place.Rotation(), &Owner());
    engine::Ptr(object.GetComponent<FloatingHoldable>())->HoldableTarget = spawnPoint.HoldableTarget;
    AddToGrid(object, spawnPoint);
    return object;
}

int GameplayRoom::AddToGrid(const engine::GameObject& holdable, const HoldableSpawnPoint& spawnPoint) {
    const engine::Ptr root = GetComponent<Selectable>();
    const engine::Ptr child = holdable.GetComponent<Selectable>();
    const int cell = spawnPoint.SelectableIndexX + spawnPoint.SelectableIndexY * root->ChildRowLength;
    root->Children.at(cell) = child;
    child->Parent = root;
    root->Init();
    return cell;
}

}  // namespace game
