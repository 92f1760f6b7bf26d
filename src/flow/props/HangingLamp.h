#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/light/Light.h"
#include "flow/props/CeilingLight.h"

namespace game {

/// A ceiling light on old wiring: it stutters as it comes on and while it buzzes, and each time swings a little.
class HangingLamp : public CeilingLight {
public:
    /// Seconds, and the share of its power that the lamp has for that long.
    using FlickerSteps = std::vector<engine::Vec2>;

    FlickerSteps FullBuzzSteps;
    FlickerSteps ShortBuzzSteps;
    /// What flickers, beside the room's own light.
    std::vector<engine::Ptr<engine::Light>> Lights;
    engine::Ptr<engine::Renderer> Bulb;

    void TurnOn(bool isPacingEvent) override;
    void TurnOff(bool playSwitchSound) override;
    void BuzzLights(bool fullSound) override;

private:
    void OnCreated() override;

    void Stutter(const FlickerSteps& steps);
    engine::Task Flicker(FlickerSteps steps);
    void StopFlicker();
    void SetPower(float share);

    std::vector<float> fullStrengths;
    engine::TaskHandle flicker;

    BOOST_DESCRIBE_CLASS(HangingLamp, (CeilingLight), (FullBuzzSteps, ShortBuzzSteps, Lights, Bulb), (), ())
};

}  // namespace game
