#pragma once

#include "engine/time/Tween.h"
#include "menus/widgets/Fadeable.h"

namespace game {

/// A panel of a wheel: it turns about its y axis to where it is sent, and fades on the way. It begins unseen.
class AnimatedPanel : public engine::Component {
public:
    engine::Ease OpacityTweenType = engine::Ease::Linear;
    engine::Ease RotationTweenType = engine::Ease::Linear;
    float TweenDuration = 1;
    engine::Vec3 PanelStartEuler{0, 0, -180};

    /// The rotation is in degrees.
    void MoveToPosition(float rotation, float opacity);
    void Pause();
    void Resume();
    /// Stops it where it is.
    void Cleanup();

private:
    void OnCreated() override;

    float rotationValue = 0;
    engine::Tween turn, fade;
    bool paused = false;
    std::vector<Fadeable> children;

    BOOST_DESCRIBE_CLASS(AnimatedPanel, (engine::Component),
                         (OpacityTweenType, RotationTweenType, TweenDuration, PanelStartEuler), (), ())
};

}  // namespace game
