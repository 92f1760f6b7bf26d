#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

namespace game {

/// The flash on a touch screen that tells of a needy module waking, perhaps on the side that is out of sight.
class NeedyActivationUI : public engine::Component {
public:
    engine::Ptr<engine::Animator> NeedyActivationAnimator;

    void PlayNeedyActivationAnimation();

    BOOST_DESCRIBE_CLASS(NeedyActivationUI, (engine::Component), (NeedyActivationAnimator), (), ())
};

}  // namespace game
