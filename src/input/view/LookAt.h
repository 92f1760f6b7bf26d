#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Turns its back on the origin when it is told to, so that it can be read from there.
class LookAtOrigin : public engine::Component {
public:
    void Look();

    BOOST_DESCRIBE_CLASS(LookAtOrigin, (engine::Component), (Look), (), ())
};

/// Keeps its z pointed at the player's eyes.
class LookAtPlayerCenterEye : public engine::Component {
private:
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(LookAtPlayerCenterEye, (engine::Component), (), (), ())
};

}  // namespace game
