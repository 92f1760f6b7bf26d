#pragma once

#include "engine/time/Tween.h"

namespace game {

/// The light behind one digit of the manual's code. That of the digit to type pulses.
class VerificationDigitBacking : public engine::Component {
public:
    enum class AnimationState { Idle, FadeIn, FadeOut };

    float MinOpacity = 0.25f;
    float MaxOpacity = 1;

    void SetOpacity(float opacity);
    /// `FadeIn` and `FadeOut` follow each other without end.
    void SetAnimation(AnimationState state);
    void Pause() { currentAnim.Pause(); }
    void Resume() { currentAnim.Resume(); }

private:
    engine::Tween currentAnim;

    BOOST_DESCRIBE_CLASS(VerificationDigitBacking, (engine::Component), (MinOpacity, MaxOpacity), (), ())
};

}  // namespace game
