#include "modules/knob/Rotater.h"

#include "core/Constants.h"
#include "engine/Engine.h"

namespace game {
namespace {

const engine::Logger rotaterLog("Rotater");

}  // namespace

ENGINE_REGISTER(Rotater);

void Rotater::SetTargetRotation(Direction direction) {
    if (direction == targetRotation) return;
    targetRotation = direction;
    const float start = Owner().LocalEulerAngles().y;
    float target = Constants::EulerAngleFromRotation(direction);
    if (std::abs(target + 360 - start) < std::abs(target - start)) target += 360;

    turn.Cancel();
    if (target == start) return;
    const float seconds = std::abs(target - start) / RotationSpeed;
    turn = engine::Tween::Value(*this, start, target, seconds, [this](float angle) { SetLocalYaw(Owner(), angle); });
    turn.Then([target] { rotaterLog.Info("Rotater finished rotating to target: {0}", target); });
}

void SetLocalYaw(engine::GameObject& object, float degrees) {
    engine::Vec3 angles = object.LocalEulerAngles();
    angles.y = degrees;
    object.SetLocalEulerAngles(angles);
}

}  // namespace game
