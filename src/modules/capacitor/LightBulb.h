#pragma once

#include "engine/scene/Component.h"

namespace game {

class VertexColor;

/// A bulb that can be dimmed: its material blends to the lit one, and a glow grows round it.
class LightBulb : public engine::Component {
public:
    engine::Ptr<VertexColor> Glow;

    float Brightness() const { return brightness; }
    /// From 0 to 1.
    void SetBrightness(float value);

private:
    void OnCreated() override { SetBrightness(0); }

    float brightness = -1;

    BOOST_DESCRIBE_CLASS(LightBulb, (engine::Component), (Glow), (), ())
};

}  // namespace game
