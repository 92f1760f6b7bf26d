#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Light;
}

namespace game {

class VertexColor;

/// A bulb that can be dimmed: its material blends to the lit one, a glow grows round it, and it lights what is near.
class LightBulb : public engine::Component {
public:
    engine::Ptr<VertexColor> Glow;
    engine::Ptr<engine::Light> Light;

    float Brightness() const { return brightness; }
    /// From 0 to 1.
    void SetBrightness(float value);

private:
    void OnCreated() override { SetBrightness(0); }

    float brightness = -1;

    BOOST_DESCRIBE_CLASS(LightBulb, (engine::Component), (Glow, Light), (), ())
};

}  // namespace game
