#pragma once

#include "engine/render/Enlisted.h"

namespace engine {

/// Promises that nothing can be seen through a rectangle in its object's x and z, such as one inside a thick case.
/// What lies wholly behind it is not drawn.
class Occluder : public Component, public Enlisted<Occluder> {
public:
    Vec2 Size{1};

private:
    void OnEnabled() override { Enlist(); }
    void OnDisabled() override { Delist(); }

    BOOST_DESCRIBE_CLASS(Occluder, (Component), (Size), (), ())
};

}  // namespace engine
