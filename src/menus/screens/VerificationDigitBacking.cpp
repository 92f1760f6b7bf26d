#include "menus/screens/VerificationDigitBacking.h"

#include "engine/Engine.h"
#include "flow/visuals/VertexColor.h"

namespace game {

ENGINE_REGISTER(VerificationDigitBacking);

void VerificationDigitBacking::SetOpacity(float opacity) {
    NeedComponent<VertexColor>().VertColor.A = opacity;
}

void VerificationDigitBacking::SetAnimation(AnimationState state) {
    constexpr float SECONDS = 1;
    /// It turns round this near to the end, so that the easing's long tail is no rest.
    constexpr float NEAR = 0.01f;

    currentAnim.Cancel();
    if (state == AnimationState::Idle) return;
    const bool rises = state == AnimationState::FadeIn;
    const float from = rises ? MinOpacity : MaxOpacity, to = rises ? MaxOpacity : MinOpacity;
    const auto step = [this, rises, to](float opacity) {
        SetOpacity(opacity);
        if (std::abs(opacity - to) < NEAR) SetAnimation(rises ? AnimationState::FadeOut : AnimationState::FadeIn);
    };
    currentAnim = engine::Tween::Value(*this, from, to, SECONDS, step).Eased(engine::Ease::OutQuint);
}

}  // namespace game
