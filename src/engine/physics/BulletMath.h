#pragma once

#include <LinearMath/btTransform.h>

#include "engine/math/Math.h"

// Between our vectors and the simulation library's. Its formulas hold in a left-handed space as they are.

namespace engine {

/// The skin that the library puts on a shape, in metres; its own default is made for things the size of a crate.
inline constexpr float SHAPE_MARGIN = 0.002f;
/// In metres from the world's origin. The library's sums for anything further may overflow.
inline constexpr float FARTHEST = 1e6f;

inline btVector3 ToBullet(Vec3 vector) {
    return {vector.x, vector.y, vector.z};
}

inline btTransform ToBullet(Vec3 position, Quat rotation) {
    return btTransform(btQuaternion(rotation.x, rotation.y, rotation.z, rotation.w), ToBullet(position));
}

inline Vec3 FromBullet(const btVector3& vector) {
    return {vector.x(), vector.y(), vector.z()};
}

inline Quat FromBullet(const btQuaternion& rotation) {
    return {rotation.w(), rotation.x(), rotation.y(), rotation.z()};
}

}  // namespace engine
