#include "flow/props/EmergencyLight.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/render/assets/Material.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/rooms/FacilityRoom.h"
#include "flow/states/GameplayState.h"
#include "flow/visuals/RotateSlowly.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

constexpr float LAST_MINUTE = 60;

}  // namespace

ENGINE_REGISTER(EmergencyLight);

void EmergencyLight::OnCreated() {
    if (AbstractPlatformUtil::Instance().ReduceRealtimeLights() && !MobileRealtimeLights.empty())
        RealtimeLights = MobileRealtimeLights;
    for (const auto& light : RealtimeLights) previousLightColors.push_back(light->Colour);
    for (const auto& renderer : Renderers) previousRendererColors.push_back(renderer->OwnMaterial().Colour);
}

void EmergencyLight::Activate() {
    isActivated = true;
    if (!cycle.IsRunning()) cycle = StartTask(Cycle());
}

engine::Task EmergencyLight::Cycle() {
    for (const auto& rotor : Rotors) rotor->SetEnabled(true);
    while (isActivated) {
        LightOn();
        co_await engine::Seconds(OnDutyCycle);
        LightOff();
        co_await engine::Seconds(OffDutyCycle());
    }
    for (const auto& rotor : Rotors) rotor->SetEnabled(false);
}

float EmergencyLight::OffDutyCycle() const {
    const GameplayState* round = GameplayState::Current();
    return engine::Lerp(MinOffDutyCycle, InitialOffDutyCycle, round ? round->GetTimeRemaining() / LAST_MINUTE : 1);
}

void EmergencyLight::LightOn() {
    if (LightmappingControl) LightmappingControl->SetConfig(FacilityRoom::LIGHTS_EMERGENCY_NAME, /*isOverride=*/false);
    for (const auto& light : RealtimeLights) light->Colour = engine::Linear(RealtimeLightTint);
    for (const auto& renderer : Renderers) renderer->OwnMaterial().Colour = RendererTint;
    if (ModifyAmbientTint) {
        previousAmbientTint = Ambience::Around(Owner());
        Ambience::Flat(RealtimeAmbientTint).ApplyAround(Owner());
    }
    engine::Audio::PlayAt("emergencyalarm", Owner().Position());
}

void EmergencyLight::LightOff() {
    if (LightmappingControl) LightmappingControl->SetConfig(FacilityRoom::LIGHTS_NORMAL_NAME, /*isOverride=*/false);
    for (std::size_t i = 0; i < RealtimeLights.size(); ++i) RealtimeLights[i]->Colour = previousLightColors[i];
    for (std::size_t i = 0; i < Renderers.size(); ++i) Renderers[i]->OwnMaterial().Colour = previousRendererColors[i];
    // What the ceiling light did to the room during the flash stays.
    if (ModifyAmbientTint && Ambience::Around(Owner()) == Ambience::Flat(RealtimeAmbientTint))
        previousAmbientTint.ApplyAround(Owner());
}

}  // namespace game
