#pragma once

#include "engine/data/TypeOf.h"
#include "engine/render/Enlisted.h"

namespace engine {

/// A source of light. The shaders always reckon with a key, a fill, a third and some small lamps, whose strengths are
/// values: switching costs nothing. Of several that shine as key, fill or third, the one enabled last counts.
class Light : public Component, public Enlisted<Light> {
public:
    enum class Role {
        Key,    ///< a spot that casts the shadows
        Fill,   ///< a spot
        Third,  ///< a spot that gives no gloss
        Lamp,   ///< small, shines to all sides as far as its range
    };
    BOOST_DESCRIBE_NESTED_ENUM(Role, Key, Fill, Third, Lamp)

    Role Kind = Role::Lamp;
    Vec3 Colour{1};  ///< amounts of light, which `Linear` makes from a `Color`
    /// How bright white looks one metre from a spot, or right beside a lamp.
    float Strength = 1;
    float Cone = 60;      ///< of a spot, in degrees from edge to edge
    float Range = 0.06f;  ///< of a lamp, in metres
    /// The place in the world that a spot points at; without it, it shines along its object's z.
    std::optional<Vec3> Target;

    Vec3 Direction() const;

private:
    void OnEnabled() override { Enlist(); }
    void OnDisabled() override { Delist(); }

    BOOST_DESCRIBE_CLASS(Light, (Component), (Kind, Colour, Strength, Cone, Range, Target), (), ())
};

/// The room as surfaces see it: a ceiling, a floor and an open door. The one enabled last counts.
class AmbientLight : public Component, public Enlisted<AmbientLight> {
public:
    Vec3 Up{0.07f, 0.075f, 0.085f};
    Vec3 Down{0.02f, 0.017f, 0.015f};
    Vec3 Door{0.6f, 0.66f, 0.78f};
    Vec3 ToDoor{-0.45f, 0.40f, -0.80f};
    float Strength = 1;  ///< multiplies all three
    float Exposure = 1.25f;

private:
    void OnEnabled() override { Enlist(); }
    void OnDisabled() override { Delist(); }

    BOOST_DESCRIBE_CLASS(AmbientLight, (Component), (Up, Down, Door, ToDoor, Strength, Exposure), (), ())
};

}  // namespace engine
