#pragma once

#include "engine/time/Tween.h"

namespace game {

/// Lets all that can fade on and below its object breathe between two opacities, as a prompt does.
class PulseChildOpacity : public engine::Component {
public:
    /// `FadeIn` and `FadeOut` follow each other without end.
    enum class AnimationState { Idle, FadeIn, FadeOut, FadeOutAndStop };

    float MinOpacity = 0.75f;
    float MaxOpacity = 1;
    float AnimationTime = 0.5f;  ///< seconds of each rise and fall
    float FadeOutDelay = 0.5f;   ///< seconds of rest before a fall

    float Opacity() const { return opacity; }
    void SetOpacity(float value);
    AnimationState CurrentAnimationState() const { return currentAnimationState; }
    void SetAnimation(AnimationState newState);
    void Pause();
    void Resume();

private:
    void FadeTo(float target, float seconds, float delay, AnimationState next);

    float opacity = 0;
    AnimationState currentAnimationState = AnimationState::Idle;
    engine::Tween currentAnim;
    bool paused = false;

    BOOST_DESCRIBE_CLASS(PulseChildOpacity, (engine::Component), (MinOpacity, MaxOpacity, AnimationTime, FadeOutDelay),
                         (), ())
};

}  // namespace game
