#include "flow/props/ElevatorSwitch.h"

#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "flow/states/GameplayState.h"
#include "modules/parts/ToggleSwitch.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(ElevatorSwitch);

void ElevatorSwitch::OnStarted() {
    if (!AbstractPlatformUtil::Instance().IsElevatorSupported()) return Owner().SetActive(false);
    Selectable& selectable = Switch->NeedComponent<Selectable>();
    selectable.CreateSelectableArea();
    selectable.SelectableArea->ActivateSelectableArea();
    Switch->SetInitialState(GameplayState::GameplayRoomTemplateOverride);
    Switch->OnToggle.Add(this, &ElevatorSwitch::OnToggle);
    UpdateLEDs();
}

bool ElevatorSwitch::On() const {
    return Switch->ToggleState();
}

void ElevatorSwitch::OnToggle(bool toggleState) {
    GameplayState::GameplayRoomTemplateOverride = toggleState ? &engine::Templates::Get(ELEVATOR_ROOM) : nullptr;
    UpdateLEDs();
}

void ElevatorSwitch::UpdateLEDs() {
    LEDOn->SetActive(On());
    LEDOff->SetActive(!On());
}

}  // namespace game
