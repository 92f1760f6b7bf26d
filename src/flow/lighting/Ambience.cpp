#include "flow/lighting/Ambience.h"

#include "engine/render/assets/Material.h"
#include "engine/render/light/Light.h"

namespace game {

Ambience Ambience::Flat(engine::Color colour) {
    const engine::Vec3 light = engine::Linear(colour);
    return {light, light, light};
}

Ambience Ambience::Around(const engine::GameObject& object) {
    const auto* light = object.GetComponentInParent<engine::AmbientLight>();
    return light ? Ambience{light->Up, light->Down, light->Door} : Ambience{};
}

void Ambience::ApplyAround(const engine::GameObject& object, float intensity) const {
    auto* light = object.GetComponentInParent<engine::AmbientLight>();
    if (!light) return;
    light->Up = Above;
    light->Down = Below;
    light->Door = Door;
    light->Strength = intensity;
}

}  // namespace game
