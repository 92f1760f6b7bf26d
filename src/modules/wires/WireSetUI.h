#pragma once

#include "core/ModuleTouchUI.h"
#include "modules/parts/SnippableWire.h"

namespace game {

/// The touch overlay of the wires: a button on each wire that is still whole.
class WireSetUI : public ModuleTouchUI {
public:
    std::vector<engine::Ptr<engine::Button>> Buttons;  ///< hidden until a wire takes them

    void ConfigureForComponent(const std::vector<engine::Ptr<SnippableWire>>& wires);

    BOOST_DESCRIBE_CLASS(WireSetUI, (ModuleTouchUI), (Buttons), (), ())
};

}  // namespace game
