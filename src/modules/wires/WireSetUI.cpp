#include "modules/wires/WireSetUI.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(WireSetUI);

void WireSetUI::ConfigureForComponent(const std::vector<engine::Ptr<SnippableWire>>& wires) {
    for (const WireSetButton* button : Buttons) button->Owner().SetActive(false);
    for (SnippableWire* wire : wires) {
        WireSetButton& button = *Buttons.at(wire->WireIndex);
        button.Owner().SetActive(true);
        button.Configure(wire);
    }
}

}  // namespace game
