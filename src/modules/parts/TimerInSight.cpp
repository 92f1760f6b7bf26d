#include "modules/parts/TimerInSight.h"

#include "core/Bomb.h"
#include "core/BombComponent.h"
#include "core/TimerComponent.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/text/Text.h"
#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(TimerInSight);

// The window may change at any time.
void TimerInSight::OnStep() {
    auto& selectable = NeedComponent<Selectable>();
    selectable.FocusDistance = selectable.TouchFocusDistance = Distance();
}

float TimerInSight::Distance() const {
    if (AbstractPlatformUtil::Instance().IsVRMode()) return HeadsetDistance;
    const engine::Camera* camera = engine::Camera::Main();
    const Bomb* bomb = NeedComponent<BombComponent>().Bomb;
    const TimerComponent* timer = bomb ? bomb->GetTimer() : nullptr;
    if (!camera || !timer) return NearestDistance;

    // As the player will see them: the module in the middle, and the digits that far to the side, up, and nearer.
    const engine::GameObject& digits = timer->text->Owner();
    const engine::Quat toModule = glm::conjugate(Owner().Rotation());
    const engine::Bounds bounds = timer->text->LocalBounds();
    const engine::Vec3 place = toModule * (digits.TransformPoint(bounds.Center) - Owner().Position());
    const engine::Vec3 reach = glm::abs(place) + bounds.Size * digits.WorldScale() * 0.5f;
    const bool isTouch = QvInputManager::CurrentControlType() == ControlType::Touch;
    const engine::Vec2 room = camera->HalfViewAt(1) * (isTouch ? TouchFrame : Frame);
    return std::max(NearestDistance, place.y + std::max(reach.x / room.x, reach.z / room.y));
}

}  // namespace game
