#include "input/view/DisableTracking.h"

#include "engine/data/TypeOf.h"
#include "engine/render/Camera.h"

namespace game {

ENGINE_REGISTER(DisableTracking);

// The head's pose is the camera's local one, and its parent takes the inverse.
void DisableTracking::OnLateStep() {
    const engine::Camera* camera = engine::Camera::Main();
    engine::GameObject* mount = camera ? camera->Owner().Parent() : nullptr;
    if (!mount) return;
    const engine::Quat back = glm::conjugate(camera->Owner().LocalRotation());
    mount->SetLocalRotation(back);
    mount->SetLocalPosition(back * -camera->Owner().LocalPosition());
}

}  // namespace game
