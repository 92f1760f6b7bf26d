#include "engine/render/light/Light.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(Light);
ENGINE_REGISTER_FOR_ALL(AmbientLight);

Vec3 Light::Direction() const {
    const Vec3 toTarget = Target ? Normalized(*Target - Owner().Position()) : Vec3(0);
    return toTarget == Vec3(0) ? Owner().Forward() : toTarget;
}

}  // namespace engine
