#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace game {

/// The light that a room itself gives, in amounts of light as in the palette. It is shown by the
/// `engine::AmbientLight` on the room's root.
struct Ambience {
    engine::Vec3 Above{0};
    engine::Vec3 Below{0};
    engine::Vec3 Door{0};

    /// The same from all sides.
    static Ambience Flat(engine::Color colour);
    /// Of the room that the object is in; dark in one without an ambient light.
    static Ambience Around(const engine::GameObject& object);
    void ApplyAround(const engine::GameObject& object, float intensity = 1) const;

    bool operator==(const Ambience&) const = default;
};
BOOST_DESCRIBE_STRUCT(Ambience, (), (Above, Below, Door))

}  // namespace game
