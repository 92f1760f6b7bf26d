#pragma once

#include "engine/render/Enlisted.h"

namespace engine {

/// Marks what the player looks at from close by: all within this sphere takes its shadows from a second, finer map.
/// Of several, the one nearest to the camera counts.
class ShadowFocus : public Component, public Enlisted<ShadowFocus> {
public:
    float Radius = 0.5f;  ///< in its object's space

private:
    void OnEnabled() override { Enlist(); }
    void OnDisabled() override { Delist(); }

    BOOST_DESCRIBE_CLASS(ShadowFocus, (Component), (Radius), (), ())
};

}  // namespace engine
