#include "menus/widgets/SpreadCentring.h"

#include "core/interaction/FloatingHoldable.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "input/QvInputManager.h"

namespace game {

ENGINE_REGISTER(SpreadCentring);

void SpreadCentring::OnLateStep() {
    const engine::Vec3 place = Openness == 0 ? engine::Vec3(0) : Openness * Place();
    if (place != Owner().LocalPosition()) Owner().SetLocalPosition(place);
}

engine::Vec3 SpreadCentring::Place() const {
    const engine::Camera* camera = engine::Camera::Main();
    // A hand has hold of the book at one place, and must not feel it slide away.
    if (!camera || QvInputManager::IsMotionControlMode()) return engine::Vec3(0);
    const engine::Vec2 needed = HalfSize / camera->HalfViewAt(1);
    const float distance = NeedComponentInParent<FloatingHoldable>().FocusDistance;
    return {Shift, std::min(distance - std::max(needed.x, needed.y), 0.0f), 0};
}

}  // namespace game
