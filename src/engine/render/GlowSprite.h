#pragma once

#include "engine/render/Renderer.h"

namespace engine {

/// A soft spot of light in the colour of its material and tint. Surfaces of a lamp's material get one by themselves;
/// this is for a glow that stands alone.
class GlowSprite : public Renderer {
public:
    Vec2 Size{0.05f};
    float Strength = 0.5f;  ///< 1 shows its full colour in the middle
    bool IsFlat = false;    ///< lies in its object's x and z, as on a table, instead of turning to the camera

    engine::Bounds LocalBounds() const override;
    void Submit(DrawList& list) override;

private:
    BOOST_DESCRIBE_CLASS(GlowSprite, (Renderer), (Size, Strength, IsFlat), (), ())
};

}  // namespace engine
