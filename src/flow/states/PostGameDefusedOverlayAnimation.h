#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Animator;
class CameraEffect;
}  // namespace engine

namespace game {

/// On a touch screen, the end of a won round: the room turns grey and soft, and a stamp comes down on it.
class PostGameDefusedOverlayAnimation : public engine::Component {
public:
    engine::Ptr<engine::Animator> DefusedAnimator;
    float duration = 0.65f;  ///< seconds in which grey and blur come in

    void DimScreenAndPlayAnimation(float delay) { StartTask(Play(delay)); }

private:
    void OnDisabled() override;

    engine::Task Play(float delay);
    void DimScreen();

    engine::Ptr<engine::CameraEffect> effect;

    BOOST_DESCRIBE_CLASS(PostGameDefusedOverlayAnimation, (engine::Component), (DefusedAnimator, duration), (), ())
};

}  // namespace game
