#include "input/view/FollowCamera.h"

#include "engine/Engine.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::Normalized;
using engine::Quat;
using engine::Vec3;

Vec3 OnGround(Vec3 point) {
    return {point.x, 0, point.z};
}

/// Round the origin rather than through it.
Vec3 Swing(Vec3 from, Vec3 to, float t) {
    if (Normalized(from) == Vec3(0) || Normalized(to) == Vec3(0)) return engine::Lerp(from, to, t);
    const Quat turn = engine::Slerp(engine::NO_ROTATION, Quat(Normalized(from), Normalized(to)), t);
    return turn * Normalized(from) * engine::Lerp(glm::length(from), glm::length(to), t);
}

}  // namespace

ENGINE_REGISTER(FollowCamera);

void FollowCamera::SetTransformToFollow(engine::GameObject* followed) {
    TransformToFollow = followed;
    if (!followed) return;
    orbitOrigin = OnGround(followed->Position());
    ResetOrbit();
}

void FollowCamera::ResetOrbit() {
    Owner().SetPosition(orbitOrigin + engine::FORWARD * FollowDistance);
    Owner().SetRotation(engine::NO_ROTATION);
}

void FollowCamera::OnLateStep() {
    if (!TransformToFollow || !AbstractPlatformUtil::Instance().AllowTitleScreenFollow()) return;
    const float sixtieths = engine::Time::Delta() * 60;
    const Vec3 feet = OnGround(TransformToFollow->Position());
    const Quat look = engine::LookRotation(TransformToFollow->Forward());
    const Vec3 facing = Normalized({2 * look.y * look.w, 0, 1 - 2 * look.y * look.y});

    orbitOrigin = engine::Lerp(orbitOrigin, feet, PositionSlerpAmount * sixtieths);
    const Vec3 goal = orbitOrigin + facing * FollowDistance;
    Owner().SetPosition(Swing(Owner().Position(), goal, PositionSlerpAmount * sixtieths));

    const Quat away = engine::LookRotation(OnGround(Owner().Position()) - feet);
    const Vec3 angles = engine::EulerAngles(engine::Slerp(Owner().Rotation(), away, RotationSlerpAmount * sixtieths));
    Owner().SetRotation(engine::Euler(angles.x, angles.y, 0));
}

}  // namespace game
