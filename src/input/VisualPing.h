#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Ease.h"

namespace game {

/// Draws the eye to a tutorial's next step: its mesh pops up from nothing while it fades, and hides again.
class VisualPing : public engine::Component {
public:
    engine::Vec3 MaxScale{1};
    float ScaleDuration = 0.5f, ScaleDelay = 0;
    engine::Ease ScaleTweenType = engine::Ease::OutCubic;
    float FadeDuration = 0.5f, FadeDelay = 0;
    engine::Ease FadeTweenType = engine::Ease::InQuad;

    /// Does nothing while one is playing.
    void Ping(float baseDelay);

private:
    void OnCreated() override { Show(false); }
    void Show(bool shown) const;

    int runningTweens = 0;

    BOOST_DESCRIBE_CLASS(VisualPing, (engine::Component),
                         (MaxScale, ScaleDuration, ScaleDelay, ScaleTweenType, FadeDuration, FadeDelay, FadeTweenType),
                         (), ())
};

}  // namespace game
