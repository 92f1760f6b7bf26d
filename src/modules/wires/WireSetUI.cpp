#include "modules/wires/WireSetUI.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(WireSetUI);

void WireSetUI::ConfigureForComponent(const std::vector<engine::Ptr<SnippableWire>>& wires) {
    for (SnippableWire* wire : wires) wire->SetTouchButton(*Buttons.at(wire->WireIndex));
}

}  // namespace game
