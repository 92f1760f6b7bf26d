#include "flow/loading/LoadingOverlay.h"

#include "engine/Engine.h"
#include "engine/ui/Image.h"
#include "menus/widgets/PulseChildOpacity.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(LoadingOverlayLabel);
ENGINE_REGISTER(LoadingOverlay);
ENGINE_REGISTER(LoadingOverlayImage);

void LoadingOverlayLabel::Enable() const {
    ChildOpacity->SetOpacity(0);
    ChildOpacity->SetAnimation(PulseChildOpacity::AnimationState::FadeIn);
}

void LoadingOverlayLabel::Disable() const {
    ChildOpacity->SetAnimation(PulseChildOpacity::AnimationState::FadeOutAndStop);
}

void LoadingOverlay::OnCreated() {
    Instance = this;
    engine::World::KeepAcrossScenes(Owner());
    if (AbstractPlatformUtil::Instance().IsVRMode()) Owner().SetActive(false);
}

void LoadingOverlay::Enable() {
    NonVRSmallLoadingLabel->Enable();
    OnLoadingOverlayEnabled();
    isVisible = true;
}

void LoadingOverlay::Disable() {
    NonVRSmallLoadingLabel->Disable();
    OnLoadingOverlayDisabled();
    isVisible = false;
}

void LoadingOverlayImage::OnCreated() {
    if (const auto* image = GetComponentInChildren<engine::Image>(engine::Search::WithInactive))
        currentAlpha = image->Colour.A;
}

void LoadingOverlayImage::FadeTo(float targetAlpha, float time) {
    SwitchImages(true);
    fade.Cancel();
    fade = engine::Tween::Value(*this, currentAlpha, targetAlpha, time, [this](float alpha) { SetAlpha(alpha); })
               .Eased(engine::Ease::InOutQuad)
               .Then([this] { SwitchImages(currentAlpha != 0); });
}

void LoadingOverlayImage::SetAlpha(float alpha) {
    currentAlpha = alpha;
    for (auto* image : GetComponentsInChildren<engine::Image>(engine::Search::WithInactive)) image->Colour.A = alpha;
}

void LoadingOverlayImage::SwitchImages(bool active) const {
    for (const auto* image : GetComponentsInChildren<engine::Image>(engine::Search::WithInactive))
        image->Owner().SetActive(active);
}

}  // namespace game
