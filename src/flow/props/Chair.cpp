#include "flow/props/Chair.h"

#include "engine/Engine.h"
#include "input/QvInputManager.h"

namespace game {

ENGINE_REGISTER(Chair);

void Chair::OnStep() {
    if (!TransformToFollow || QvInputManager::IsMotionControlMode()) return;
    const engine::Vec3 facing = TransformToFollow->Forward();
    const engine::Quat target = engine::Euler(0, glm::degrees(std::atan2(facing.x, facing.z)), 0);
    if (engine::Angle(Owner().Rotation(), target) <= MinAngle) return;
    Owner().SetRotation(engine::Slerp(Owner().Rotation(), target, SlerpAmount * engine::Time::Delta() * 60));
}

}  // namespace game
