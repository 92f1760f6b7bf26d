#include "engine/render/light/Lighting.h"

#include <algorithm>

#include "engine/render/light/Light.h"
#include "engine/render/light/ShadowFocus.h"

namespace engine {
namespace {

constexpr float SHADOW_FAR = 40;
constexpr float WIDEST_SHADOW_CONE = 120;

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

std::vector<ShadowView> Lighting::ShadowViews(const Sight& camera) const {
    const float cone = glm::radians(std::min(Key.Cone, WIDEST_SHADOW_CONE));
    std::vector<ShadowView> views{
        ShadowView::Along(Key.Place, Key.Direction, RIGHT, cone, SHADOW_FAR, camera.LayerMask())};
    if (ShadowFocus::All().empty()) return views;

    const ShadowFocus& focus = *std::ranges::min(ShadowFocus::All(), {}, [&](const ShadowFocus* one) {
        return glm::distance(one->Owner().Position(), Vec3(camera.Eye()));
    });
    const Vec3 way = focus.Owner().Position() - Key.Place;
    const float distance = glm::length(way), radius = focus.Radius * focus.Owner().WorldScale().x;
    if (radius <= 0 || radius >= distance * std::sin(cone / 2)) return views;
    // What is held is mostly held level, and an edge that runs along the map's rows casts a shadow without steps.
    const Vec3 right = Normalized(Vec3(glm::transpose(camera.ToScreen())[0]));
    views.push_back(ShadowView::Along(Key.Place, way / distance, right, 2 * std::asin(radius / distance),
                                      distance + radius, camera.LayerMask()));
    return views;
}

}  // namespace engine
