#include "engine/render/Lighting.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Light.h"
#include "engine/render/ShadowFocus.h"

namespace engine {
namespace {

/// What is nearer to the key than this, such as its own shade, casts no shadow.
constexpr float SHADOW_NEAR = 0.3f;
constexpr float SHADOW_FAR = 40;
constexpr float WIDEST_SHADOW_CONE = 120;

Lighting::ShadowView LookAlong(Vec3 from, Vec3 direction, float radians, int layerMask) {
    const Mat4 view = glm::lookAtLH(from, from + direction, std::abs(direction.y) > 0.99f ? FORWARD : UP);
    const Mat4 toMap = glm::perspectiveLH_NO(radians, 1.0f, SHADOW_NEAR, SHADOW_FAR) * view;
    return {Sight(toMap, Vec4(from, 1), layerMask), 2 * std::tan(radians / 2)};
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

std::vector<Lighting::ShadowView> Lighting::ShadowViews(const Sight& camera) const {
    const float cone = glm::radians(std::min(Key.Cone, WIDEST_SHADOW_CONE));
    std::vector<ShadowView> views{LookAlong(Key.Place, Key.Direction, cone, camera.LayerMask())};
    if (ShadowFocus::All().empty()) return views;

    const ShadowFocus& focus = *std::ranges::min(ShadowFocus::All(), {}, [&](const ShadowFocus* one) {
        return glm::distance(one->Owner().Position(), Vec3(camera.Eye()));
    });
    const Vec3 way = focus.Owner().Position() - Key.Place;
    const float sine = focus.Radius * focus.Owner().WorldScale().x / glm::length(way);
    if (sine > 0 && sine < std::sin(cone / 2))
        views.push_back(LookAlong(Key.Place, Normalized(way), 2 * std::asin(sine), camera.LayerMask()));
    return views;
}

}  // namespace engine
