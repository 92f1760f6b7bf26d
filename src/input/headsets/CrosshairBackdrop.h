#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Makes the colliders on and below its object surfaces on which a crosshair rests and a laser ends, and which stop
/// nothing else. Without a headset it removes them.
class CrosshairBackdrop : public engine::Component {
private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(CrosshairBackdrop, (engine::Component), (), (), ())
};

}  // namespace game
