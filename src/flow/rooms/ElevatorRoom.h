#pragma once

#include "flow/rooms/GameplayRoom.h"

namespace game {

class EmergencyLight;

/// The room that the elevator switch chooses: one emergency light, and no alarm clock.
class ElevatorRoom : public GameplayRoom {
public:
    engine::Ptr<game::EmergencyLight> EmergencyLight;

    void SetInitialState() override;
    void StartRound() override;
    void OnRoundEnd() override { TurnOffEmergencyLight(); }
    void TurnOnEmergencyLight();
    void TurnOffEmergencyLight();
    void TurnOffEmergencyLights() override { TurnOffEmergencyLight(); }

protected:
    void PopulatePacingActions() override;
    void UpdateQualityLevel() override;

    BOOST_DESCRIBE_CLASS(ElevatorRoom, (GameplayRoom), (EmergencyLight), (), ())
};

}  // namespace game
