#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Switches the `Light` beside it on while the thing above it is held and the room is lit, for a side that the room's
/// lamps don't reach.
class HeldLamp : public engine::Component {
private:
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(HeldLamp, (engine::Component), (), (), ())
};

}  // namespace game
