#pragma once

#include "engine/render/light/Light.h"
#include "flow/lighting/Ambience.h"

namespace game {

/// One mood of a room.
struct LightConfiguration {
    std::string Name;
    bool RoomLightsOn = true;  ///< decides which event a switch to it raises
    engine::OptionalPtrs<engine::Light> Lights;
    Ambience Ambient;
    float AmbientIntensity = 1;
    /// Hidden while it is the current one.
    engine::OptionalPtrs<engine::GameObject> RealtimeInactiveObjects;
};
BOOST_DESCRIBE_STRUCT(LightConfiguration, (),
                      (Name, RoomLightsOn, Lights, Ambient, AmbientIntensity, RealtimeInactiveObjects))

/// Marks a light of a configuration as one that shines in play. The others are the author's and stay off.
class RuntimeOnlyLight : public engine::Component {
    BOOST_DESCRIBE_CLASS(RuntimeOnlyLight, (engine::Component), (), (), ())
};

/// Switches a room between its light configurations, and tells the game whether the lights are on. An override, such
/// as a power cut, lies over the base configuration: what is asked for meanwhile shows when it ends.
class LightmapRoom : public engine::Component {
public:
    int DefaultLightingConfig = 0;
    std::vector<LightConfiguration> LightingConfigs;

    const LightConfiguration* CurrentLightingConfig() const { return current; }
    bool LightsOn() const { return !current || current->RoomLightsOn; }

    /// Nothing happens when there is no such configuration.
    virtual void SetConfig(int id);
    virtual void SetConfig(const std::string& configName, bool isOverride);
    void SetOverrideConfig(const std::string& name);
    void ClearOverrideConfig();

protected:
    void OnCreated() override;

    /// Raises the event of the lights, also when nothing changes.
    virtual void SetConfig(const LightConfiguration& config, bool initialState);
    virtual void ConfigureLightsAndObjects(const LightConfiguration& activeConfig);

private:
    const LightConfiguration* ConfigAt(int id) const;

    const LightConfiguration* current = nullptr;
    std::string baseConfigName;
    std::string overrideConfigName;

    BOOST_DESCRIBE_CLASS(LightmapRoom, (engine::Component), (DefaultLightingConfig, LightingConfigs), (), ())
};

}  // namespace game
