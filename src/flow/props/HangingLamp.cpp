#include "flow/props/HangingLamp.h"

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "flow/lighting/LightmapRoom.h"

namespace game {

ENGINE_REGISTER(HangingLamp);

void HangingLamp::OnCreated() {
    for (const auto& light : Lights) fullStrengths.push_back(light->Strength);
}

void HangingLamp::TurnOn(bool isPacingEvent) {
    if (CurrentState() == LightState::On) return;
    StopFlicker();
    CeilingLight::TurnOn(isPacingEvent);
    if (isPacingEvent) return;  // it has just buzzed
    PlayBuzz(/*fullSound=*/false);
    Stutter(ShortBuzzSteps);
}

void HangingLamp::TurnOff(bool playSwitchSound) {
    StopFlicker();
    CeilingLight::TurnOff(playSwitchSound);
}

void HangingLamp::BuzzLights(bool fullSound) {
    if (CurrentState() == LightState::Buzz) return;
    CeilingLight::BuzzLights(fullSound);
    Stutter(fullSound ? FullBuzzSteps : ShortBuzzSteps);
}

void HangingLamp::Stutter(const FlickerSteps& steps) {
    flicker.Stop();
    flicker = StartTask(Flicker(steps));
    if (auto* animator = GetComponent<engine::Animator>()) animator->SetTrigger("Swing");
}

// Each step ends by the clock, not by the one before, so that the light keeps time with the sound at any frame rate.
engine::Task HangingLamp::Flicker(FlickerSteps steps) {
    double end = engine::Time::Now();
    for (const engine::Vec2 step : steps) {
        end += step.x;
        SetPower(step.y);
        co_await engine::Until([&end] { return engine::Time::Now() >= end; });
    }
    if (CurrentState() == LightState::On) SetPower(1);
}

void HangingLamp::StopFlicker() {
    flicker.Stop();
    SetPower(1);
}

void HangingLamp::SetPower(float share) {
    for (std::size_t i = 0; i < Lights.size(); ++i) Lights[i]->Strength = fullStrengths[i] * share;
    const float glow = engine::Clamp01(share);
    Bulb->Tint = {glow, glow, glow, 1};
    if (const LightConfiguration* config = LightmappingControl->CurrentLightingConfig())
        config->Ambient.ApplyAround(Owner(), config->AmbientIntensity * share);
}

}  // namespace game
