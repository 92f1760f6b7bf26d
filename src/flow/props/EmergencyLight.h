#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/light/Light.h"
#include "flow/lighting/Ambience.h"

namespace game {

class LightmapRoom;
class RotateSlowly;

/// Floods the room with red and sounds the horn, again and again, with ever shorter pauses as the time runs out.
class EmergencyLight : public engine::Component {
public:
    float InitialOffDutyCycle = 2;  ///< seconds between flashes, with a minute or more left
    float MinOffDutyCycle = 0.75f;  ///< and with no time left
    float OnDutyCycle = 1;

    // How a flash shows; each may be left out.
    engine::OptionalPtr<LightmapRoom> LightmappingControl;
    bool ModifyAmbientTint = false;
    engine::Color RealtimeAmbientTint;
    engine::Color RealtimeLightTint;
    engine::OptionalPtrs<engine::Light> RealtimeLights;
    /// Take their place where the platform wants fewer lights.
    engine::OptionalPtrs<engine::Light> MobileRealtimeLights;
    engine::Color RendererTint;
    engine::OptionalPtrs<engine::Renderer> Renderers;
    /// Turn from the first flash to the last.
    engine::OptionalPtrs<RotateSlowly> Rotors;

    void Activate();
    /// The cycle that has begun runs to its end, which is dark.
    void Deactivate() { isActivated = false; }

private:
    void OnCreated() override;

    engine::Task Cycle();
    float OffDutyCycle() const;
    void LightOn();
    void LightOff();

    bool isActivated = false;
    engine::TaskHandle cycle;
    Ambience previousAmbientTint;
    std::vector<engine::Vec3> previousLightColors;
    std::vector<engine::Color> previousRendererColors;

    BOOST_DESCRIBE_CLASS(EmergencyLight, (engine::Component),
                         (InitialOffDutyCycle, MinOffDutyCycle, OnDutyCycle, LightmappingControl, ModifyAmbientTint,
                          RealtimeAmbientTint, RealtimeLightTint, RealtimeLights, MobileRealtimeLights, RendererTint,
                          Renderers, Rotors),
                         (), ())
};

}  // namespace game
