#pragma once

#include "engine/render/light/Light.h"
#include "flow/props/CeilingLight.h"

namespace game {

/// The light of a room without light configurations: it switches its fittings and the room's own light itself.
class ElevatorCeilingLight : public CeilingLight {
public:
    std::vector<engine::Ptr<engine::GameObject>> LightMeshes;  ///< shown while it is on
    std::vector<engine::Ptr<engine::Light>> RealtimeLights;
    /// Take their place where the platform wants fewer lights.
    engine::OptionalPtrs<engine::Light> MobileRealtimeLights;
    // Grey levels of the room's own light, off and on.
    float minAmbient = 0.05f;
    float maxAmbient = 0.3f;

    void TurnOn(bool isPacingEvent) override;
    void TurnOff(bool playSwitchSound) override;
    void BuzzLights(bool) override {}
    void KillLights() override { SetLights(false); }

private:
    void OnCreated() override;
    void SetLights(bool on);

    BOOST_DESCRIBE_CLASS(ElevatorCeilingLight, (CeilingLight),
                         (LightMeshes, RealtimeLights, MobileRealtimeLights, minAmbient, maxAmbient), (), ())
};

}  // namespace game
