#include "modules/prototypes/GasVentComponent.h"

#include "core/needy/SevenSegDisplay.h"
#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(GasVentComponent);

void GasVentComponent::OnStarted() {
    BombComponent::OnStarted();
    auto buttons = ReadButtons;
    buttons.insert(buttons.end(), VentButtons.begin(), VentButtons.end());
    KeypadButton::JoinAll(buttons, *this);
    Readout->SetOn(true);
}

bool GasVentComponent::ButtonDown(int index) {
    StopAllTasks();
    StartTask(CountTo(10 * (index + 1)));
    return false;
}

bool GasVentComponent::ButtonUp(int) {
    StopAllTasks();
    StartTask(CountTo(0));
    return false;
}

engine::Task GasVentComponent::CountTo(int target) {
    while (Readout->DisplayValue() != target) {
        Readout->SetDisplayValue(Readout->DisplayValue() + (Readout->DisplayValue() < target ? 1 : -1));
        co_await engine::Seconds(CountTime);
    }
}

}  // namespace game
