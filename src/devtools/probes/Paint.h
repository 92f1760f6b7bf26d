#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"

/// The colours by which the tools' cubes tell their state.
namespace game::paint {

inline constexpr engine::Color RED{1, 0, 0}, GREEN{0, 1, 0}, BLUE{0, 0, 1}, GREY{0.5f, 0.5f, 0.5f};

/// The object must have a renderer.
inline void Apply(const engine::GameObject& object, engine::Color colour) {
    object.NeedComponent<engine::Renderer>().OwnMaterial().Colour = colour;
}

}  // namespace game::paint
