#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Turns its object about its parent's vertical.
class RotateSlowly : public engine::Component {
public:
    float Speed = 1;  ///< degrees a second

private:
    void OnStep() override;

    float yRotation = 0;

    BOOST_DESCRIBE_CLASS(RotateSlowly, (engine::Component), (Speed), (), ())
};

}  // namespace game
