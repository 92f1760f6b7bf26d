#include "core/generation/BombComponentBacking.h"

#include "engine/data/TypeOf.h"

namespace game {

ENGINE_REGISTER(BombComponentBacking);

void BombComponentBacking::SetCurrentBacking(BackingType type) {
    currentBacking = type;
    BackingDeep->SetActive(type == BackingType::Deep);
    BackingNormal->SetActive(type == BackingType::Normal);
}

}  // namespace game
