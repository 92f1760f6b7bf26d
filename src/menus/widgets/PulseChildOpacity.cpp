#include "menus/widgets/PulseChildOpacity.h"

#include "engine/Engine.h"
#include "menus/widgets/Fadeable.h"

namespace game {

ENGINE_REGISTER(PulseChildOpacity);

void PulseChildOpacity::SetOpacity(float value) {
    opacity = value;
    for (const Fadeable& child : Fadeable::AllIn(Owner(), engine::Search::ActiveOnly)) child.SetAlpha(value);
}

void PulseChildOpacity::SetAnimation(AnimationState newState) {
    using enum AnimationState;
    currentAnimationState = newState;
    currentAnim.Cancel();
    if (newState == FadeIn) FadeTo(MaxOpacity, AnimationTime, 0, FadeOut);
    if (newState == FadeOut) FadeTo(MinOpacity, AnimationTime, FadeOutDelay, FadeIn);
    if (newState == FadeOutAndStop) FadeTo(0, AnimationTime / 2, FadeOutDelay, Idle);
}

void PulseChildOpacity::FadeTo(float target, float seconds, float delay, AnimationState next) {
    const auto step = [this](float value) {
        if (!paused) SetOpacity(value);
    };
    currentAnim = engine::Tween::Value(*this, opacity, target, seconds, step)
                      .After(delay)
                      .Eased(engine::Ease::InOutQuad)
                      .Then([this, next] { SetAnimation(next); });
}

void PulseChildOpacity::Pause() {
    paused = true;
    currentAnim.Pause();
}

void PulseChildOpacity::Resume() {
    paused = false;
    currentAnim.Resume();
}

}  // namespace game
