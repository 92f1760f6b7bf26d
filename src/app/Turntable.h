#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Lets the pointer turn its object about the upright axis; let go, it spins on and settles.
class Turntable : public engine::Component {
private:
    void OnStep() override;

    float lastPointerX = 0;
    float speed = 0;  ///< degrees a second

    BOOST_DESCRIBE_CLASS(Turntable, (engine::Component), (), (), ())
};

}  // namespace game
