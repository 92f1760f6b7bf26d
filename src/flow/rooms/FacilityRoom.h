#pragma once

#include "flow/rooms/GameplayRoom.h"

namespace game {

class AlarmClock;
class EmergencyLight;

/// The cellar in which most rounds are played, with its failing lamp, its beacons and its alarm clock.
class FacilityRoom : public GameplayRoom {
public:
    static constexpr const char* LIGHTS_NORMAL_NAME = "Normal";
    static constexpr const char* LIGHTS_OFF_NAME = "LightsOff";
    static constexpr const char* LIGHTS_EMERGENCY_NAME = "EmergencyRed";
    static constexpr const char* LIGHTS_BUZZ_NAME = "LightsOnBuzz";

    engine::Ptr<engine::GameObject> AlarmClockTemplate;
    engine::Ptr<engine::GameObject> AlarmClockSpawnNonVR;
    /// The clock's place in a headset; its target and its cell everywhere.
    engine::Ptr<HoldableSpawnPoint> AlarmClockSpawn;

    void SetInitialState() override;
    void OnRoundEnd() override;
    void TurnOnEmergencyLights();
    void TurnOffEmergencyLights() override;
    void TurnOnAlarmClock();

protected:
    void OnStarted() override;

    void SpawnObjects() override;
    void PopulatePacingActions() override;

private:
    std::vector<engine::Ptr<EmergencyLight>> emergencyLights;
    engine::Ptr<AlarmClock> alarmClock;

    BOOST_DESCRIBE_CLASS(FacilityRoom, (GameplayRoom), (AlarmClockTemplate, AlarmClockSpawnNonVR, AlarmClockSpawn), (),
                         ())
};

}  // namespace game
