#include "manual/binder/SpreadCentring.h"

#include "core/interaction/FloatingHoldable.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "input/QvInputManager.h"

namespace game {

ENGINE_REGISTER(SpreadCentring);

void SpreadCentring::OnLateStep() {
    const float x = Openness == 0 ? 0 : Openness * std::clamp(RoomToTheRight(), 0.0f, Shift);
    if (x != Owner().LocalPosition().x) Owner().SetLocalPosition({x, 0, 0});
}

float SpreadCentring::RoomToTheRight() const {
    const engine::Camera* camera = engine::Camera::Main();
    // A hand has hold of the book at one place, and must not feel it slide away.
    if (!camera || QvInputManager::IsMotionControlMode()) return 0;
    const float distance = GetComponentInParent<FloatingHoldable>()->FocusDistance;
    return distance * std::tan(glm::radians(camera->FieldOfView / 2)) * camera->Aspect() - RightEdge;
}

}  // namespace game
