#include "engine/render/Lighting.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Light.h"
#include "engine/render/Sight.h"

namespace engine {
namespace {

/// What is nearer to the key than this, such as its own shade, casts no shadow.
constexpr float SHADOW_NEAR = 0.3f;
constexpr float SHADOW_FAR = 40;
constexpr float WIDEST_SHADOW_CONE = 120;

float ShadowAngle(const Lighting::Spot& key) {
    return glm::radians(std::min(key.Cone, WIDEST_SHADOW_CONE));
}

void KeepWhatMatters(std::vector<Lighting::Lamp>& lamps, const Sight& sight) {
    std::erase_if(lamps, [&](const Lighting::Lamp& lamp) {
        return lamp.Light == Vec3(0) || lamp.Range <= 0 || !sight.Frames({lamp.Place, Vec3(2 * lamp.Range)}) ||
               sight.IsHidden({lamp.Place, Vec3(lamp.Range)});
    });
    if (lamps.size() <= Lighting::MOST_LAMPS) return;
    std::ranges::stable_sort(lamps, std::greater(), [&](const Lighting::Lamp& lamp) {
        return glm::length(lamp.Light) * lamp.Range / (glm::distance(lamp.Place, Vec3(sight.Eye())) + lamp.Range);
    });
    lamps.resize(Lighting::MOST_LAMPS);
}

}  // namespace

Lighting Lighting::Gather(const Sight& sight) {
    Lighting lighting;
    for (const Light* light : Light::All()) {
        const Spot spot{light->Owner().Position(), light->Direction(), light->Colour * light->Strength,
                        std::clamp(light->Cone, 1.0f, 360.0f)};
        switch (light->Kind) {
            case Light::Role::Key: lighting.Key = spot; break;
            case Light::Role::Fill: lighting.Fill = spot; break;
            case Light::Role::Third: lighting.Third = spot; break;
            case Light::Role::Lamp: lighting.Lamps.push_back({spot.Place, spot.Light, light->Range}); break;
        }
    }
    KeepWhatMatters(lighting.Lamps, sight);

    if (AmbientLight::All().empty()) return lighting;
    const AmbientLight& room = *AmbientLight::All().back();
    lighting.Up = room.Up * room.Strength;
    lighting.Down = room.Down * room.Strength;
    lighting.Door = room.Door * room.Strength;
    lighting.ToDoor = Normalized(room.ToDoor);
    lighting.Exposure = room.Exposure;
    return lighting;
}

Sight Lighting::KeySight(int layerMask) const {
    const Mat4 view =
        glm::lookAtLH(Key.Place, Key.Place + Key.Direction, std::abs(Key.Direction.y) > 0.99f ? FORWARD : UP);
    return {glm::perspectiveLH_NO(ShadowAngle(Key), 1.0f, SHADOW_NEAR, SHADOW_FAR) * view, Vec4(Key.Place, 1),
            layerMask};
}

float Lighting::KeySpread() const {
    return 2 * std::tan(ShadowAngle(Key) / 2);
}

}  // namespace engine
