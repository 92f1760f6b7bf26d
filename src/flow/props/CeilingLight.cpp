#include "flow/props/CeilingLight.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/scene/PrototypeCheck.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/props/HangingLamp.h"
#include "flow/rooms/FacilityRoom.h"

namespace game {
namespace {

constexpr float SECONDS_OF_DARKNESS = 10;

}  // namespace

ENGINE_REGISTER(CeilingLight);

// The lift's light and a mod's switch and buzz in ways of their own.
const bool CHECKS_CEILING_LIGHT = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    const auto* light = object.GetComponent<CeilingLight>();
    if (!light || (typeid(*light) != typeid(CeilingLight) && typeid(*light) != typeid(HangingLamp))) return;
    engine::RequireReference(light->LightmappingControl, "CeilingLight", "LightmappingControl");
    engine::RequireReference(light->BuzzSoundPosition, "CeilingLight", "BuzzSoundPosition");
});

void CeilingLight::TurnOn(bool isPacingEvent) {
    if (std::exchange(currentState, LightState::On) == LightState::On) return;
    if (isPacingEvent) return LightmappingControl->ClearOverrideConfig();
    LightmappingControl->SetConfig(FacilityRoom::LIGHTS_NORMAL_NAME, /*isOverride=*/false);
    engine::Audio::PlayAt("switch", Owner().Position());
}

void CeilingLight::TurnOff(bool playSwitchSound) {
    if (std::exchange(currentState, LightState::Off) == LightState::Off) return;
    LightmappingControl->SetOverrideConfig(FacilityRoom::LIGHTS_OFF_NAME);
    if (playSwitchSound) engine::Audio::PlayAt("switch", Owner().Position());
}

void CeilingLight::BuzzLights(bool fullSound) {
    if (std::exchange(currentState, LightState::Buzz) == LightState::Buzz) return;
    LightmappingControl->SetOverrideConfig(FacilityRoom::LIGHTS_BUZZ_NAME);
    PlayBuzz(fullSound);
}

void CeilingLight::PlayBuzz(bool fullSound) const {
    engine::Audio::PlayFollowing(fullSound ? "light_buzz" : "light_buzz_short", *BuzzSoundPosition);
}

void CeilingLight::KillLights() {
    LightmappingControl->SetConfig(FacilityRoom::LIGHTS_OFF_NAME, /*isOverride=*/false);
}

engine::Task CeilingLight::CutTheLightsRoutine() {
    BuzzLights(/*fullSound=*/true);
    co_await engine::Seconds(BUZZ_FULL_DURATION);
    TurnOff(/*playSwitchSound=*/false);
    co_await engine::Seconds(SECONDS_OF_DARKNESS);
    BuzzLights(/*fullSound=*/false);
    co_await engine::Seconds(BUZZ_SHORT_DURATION);
    TurnOn(/*isPacingEvent=*/true);
}

}  // namespace game
