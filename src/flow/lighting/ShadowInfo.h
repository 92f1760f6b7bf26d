#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace engine {
class Light;
}

namespace game {

/// The level surface of a room on which things cast their blob shadows; its object is the surface's middle.
class ShadowInfo : public engine::Component {
public:
    engine::OptionalPtr<engine::Light> ShadowLight;
    float PlaneXHalfSize = 1;
    float PlaneZHalfSize = 1;
    float AOFalloff = 1;  ///< how fast a blob fades with each metre of height

    /// That of the room that is shown, if it has one.
    static const ShadowInfo* Current();

    float Height() const { return Owner().Position().y; }
    /// Where the shadow of a point falls; none while the light is off, or shines past the surface.
    std::optional<engine::Vec3> Project(engine::Vec3 point) const;

    BOOST_DESCRIBE_CLASS(ShadowInfo, (engine::Component), (ShadowLight, PlaneXHalfSize, PlaneZHalfSize, AOFalloff), (),
                         ())
};

}  // namespace game
