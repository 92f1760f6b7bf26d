#include "flow/lighting/LightmapRoom.h"

#include "core/EnvironmentEvents.h"
#include "engine/Engine.h"

namespace game {
namespace {

const engine::Logger lightmapRoomLog("LightmapRoom");

}  // namespace

ENGINE_REGISTER(RuntimeOnlyLight);
ENGINE_REGISTER(LightmapRoom);

void LightmapRoom::OnCreated() {
    if (const LightConfiguration* config = ConfigAt(DefaultLightingConfig)) SetConfig(*config, /*initialState=*/true);
}

const LightConfiguration* LightmapRoom::ConfigAt(int id) const {
    return id >= 0 && id < std::ssize(LightingConfigs) ? &LightingConfigs[id] : nullptr;
}

void LightmapRoom::SetConfig(int id) {
    if (const LightConfiguration* config = ConfigAt(id)) SetConfig(*config, /*initialState=*/false);
}

void LightmapRoom::SetConfig(const std::string& configName, bool isOverride) {
    if (!overrideConfigName.empty() && !isOverride) {
        baseConfigName = configName;
        return;
    }
    const auto config = std::ranges::find(LightingConfigs, configName, &LightConfiguration::Name);
    if (config != LightingConfigs.end())
        SetConfig(*config, /*initialState=*/false);
    else
        lightmapRoomLog.Warn("Trying to set light config to \"{0}\", but no config of that name was found!",
                             configName);
}

void LightmapRoom::SetOverrideConfig(const std::string& name) {
    if (overrideConfigName.empty()) baseConfigName = current ? current->Name : "";
    overrideConfigName = name;
    SetConfig(name, /*isOverride=*/true);
}

void LightmapRoom::ClearOverrideConfig() {
    overrideConfigName.clear();
    SetConfig(baseConfigName, /*isOverride=*/false);
}

void LightmapRoom::SetConfig(const LightConfiguration& config, bool initialState) {
    current = &config;
    ConfigureLightsAndObjects(config);
    (config.RoomLightsOn ? EnvironmentEvents::OnLightsOn : EnvironmentEvents::OnLightsOff)(initialState);
}

void LightmapRoom::ConfigureLightsAndObjects(const LightConfiguration& activeConfig) {
    activeConfig.Ambient.ApplyAround(Owner(), activeConfig.AmbientIntensity);
    for (const LightConfiguration& config : LightingConfigs) {
        for (const auto& light : config.Lights) light->SetEnabled(false);
        for (const auto& object : config.RealtimeInactiveObjects)
            object->SetActive(!std::ranges::count(activeConfig.RealtimeInactiveObjects, object.Get(),
                                                  &engine::Ptr<engine::GameObject>::Get));
    }
    for (const auto& light : activeConfig.Lights) light->SetEnabled(light->GetComponent<RuntimeOnlyLight>());
}

}  // namespace game
