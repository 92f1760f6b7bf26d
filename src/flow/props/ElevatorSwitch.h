#pragma once

#include "engine/scene/Component.h"

namespace game {

class ToggleSwitch;

/// Sends the next rounds to the elevator. The choice is kept by the gameplay state, so it outlives the switch.
class ElevatorSwitch : public engine::Component {
public:
    static constexpr const char* ELEVATOR_ROOM = "Elevator/Templates/ElevatorRoom/ElevatorBombRoom";

    engine::Ptr<ToggleSwitch> Switch;
    engine::Ptr<engine::GameObject> LEDOff;
    engine::Ptr<engine::GameObject> LEDOn;

    bool On() const;

private:
    void OnStarted() override;
    void OnToggle(bool toggleState);
    void UpdateLEDs();

    BOOST_DESCRIBE_CLASS(ElevatorSwitch, (engine::Component), (Switch, LEDOff, LEDOn), (), ())
};

}  // namespace game
