#include "flow/props/ElevatorCeilingLight.h"

#include "core/EnvironmentEvents.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/lighting/LightmapRoom.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(ElevatorCeilingLight);

void ElevatorCeilingLight::OnCreated() {
    const bool reduces = AbstractPlatformUtil::Instance().ReduceRealtimeLights() && !MobileRealtimeLights.empty();
    for (const auto& unused : reduces ? RealtimeLights : MobileRealtimeLights) unused->Owner().SetActive(false);
    if (reduces) RealtimeLights = MobileRealtimeLights;
    KillLights();
}

void ElevatorCeilingLight::TurnOn(bool) {
    SetLights(true);
    engine::Audio::PlayAt("elevatording", Owner().Position());
}

void ElevatorCeilingLight::TurnOff(bool) {
    SetLights(false);
    engine::Audio::PlayAt("elevatording", Owner().Position());
}

void ElevatorCeilingLight::SetLights(bool on) {
    for (const auto& mesh : LightMeshes) mesh->SetActive(on);
    for (const auto& light : RealtimeLights) light->Owner().SetActive(on);
    const float grey = on ? maxAmbient : minAmbient;
    Ambience::Flat({grey, grey, grey, 1}).ApplyAround(Owner());
    (on ? EnvironmentEvents::OnLightsOn : EnvironmentEvents::OnLightsOff)(/*initialState=*/false);
}

}  // namespace game
