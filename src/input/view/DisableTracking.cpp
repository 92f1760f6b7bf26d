#include "input/view/DisableTracking.h"

#include "engine/data/TypeOf.h"
#include "engine/headset/Headset.h"
#include "engine/render/Camera.h"

namespace game {

using engine::Headset;

ENGINE_REGISTER(DisableTracking);

void DisableTracking::OnEnabled() {
    if (Headset* headset = Headset::Current()) didTrackPosition = std::exchange(headset->TracksPosition, false);
}

void DisableTracking::OnDisabled() {
    if (Headset* headset = Headset::Current()) headset->TracksPosition = didTrackPosition;
    if (!mount) return;
    mount->SetLocalRotation(engine::NO_ROTATION);
    mount->SetLocalPosition(engine::Vec3(0));
}

// The head's pose is the camera's local one, and its parent takes the inverse.
void DisableTracking::OnLateStep() {
    const engine::Camera* camera = engine::Camera::Main();
    mount = camera ? camera->Owner().Parent() : nullptr;
    if (!mount) return;
    const engine::Quat back = glm::conjugate(camera->Owner().LocalRotation());
    mount->SetLocalRotation(back);
    const engine::Vec3 rest = Headset::Current() ? Headset::Current()->RestPosition() : engine::Vec3(0);
    mount->SetLocalPosition(rest - back * camera->Owner().LocalPosition());
}

}  // namespace game
