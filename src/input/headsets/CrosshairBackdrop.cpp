#include "input/headsets/CrosshairBackdrop.h"

#include "core/interaction/Layers.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "input/CrosshairOccluder.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(CrosshairBackdrop);

void CrosshairBackdrop::OnCreated() {
    if (!AbstractPlatformUtil::Instance().IsVRMode()) return engine::Destroy(&Owner());
    for (const engine::Collider* collider : GetComponentsInChildren<engine::Collider>()) {
        collider->Owner().Layer = layers::INTERACTIVE;
        collider->Owner().AddComponent<CrosshairOccluder>();
    }
}

}  // namespace game
