#include "input/CrosshairOccluder.h"

#include "engine/data/TypeOf.h"
#include "engine/physics/Collider.h"

namespace game {

ENGINE_REGISTER(CrosshairOccluder);

void CrosshairOccluder::OnCreated() {
    if (auto* collider = GetComponent<engine::Collider>()) collider->IsTrigger = true;
}

}  // namespace game
