#pragma once

#include "engine/render/MeshRenderer.h"

namespace game {

/// A lamp that can be dimmed: its material blends to its lit look, and its glow grows with it.
class AdjustableIntensityLED : public engine::Component {
public:
    engine::Ptr<engine::MeshRenderer> LEDRenderer;
    engine::OptionalPtr<engine::GameObject> LightGlow;

    /// With `hold` it stops blinking.
    void SetIntensity(float targetIntensity, float time, bool hold);
    /// On for that long and off for as long, until it is told otherwise.
    void Blink(float blinkDuration, float maxIntensity);

private:
    engine::Task BlinkRoutine(float blinkDuration, float maxIntensity);

    float currentIntensity = 0;

    BOOST_DESCRIBE_CLASS(AdjustableIntensityLED, (engine::Component), (LEDRenderer, LightGlow), (), ())
};

}  // namespace game
