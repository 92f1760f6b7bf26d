#include "menus/hud/AbstractUI.h"

#include "engine/Engine.h"
#include "engine/time/Tween.h"

namespace game {

namespace {

using engine::Tween;

constexpr float FADE_IN_SECONDS = 0.2f;
constexpr float FADE_OUT_SECONDS = 0.13f;
constexpr float STARTING_SCALE = 0.85f;

}  // namespace

ENGINE_REGISTER(AbstractUI);

void AbstractUI::FadeIn() {
    if (fade == Fade::In) return;
    CancelTweens();
    fade = Fade::In;
    Owner().SetActive(true);
    Content->SetLocalScale(engine::Vec3(STARTING_SCALE));
    Tween::Scale(*Content, engine::Vec3(1), FADE_IN_SECONDS);
    FadeAlpha(0, 1, FADE_IN_SECONDS, [this] { CanvasGroup->Interactable = true; });
}

void AbstractUI::FadeOut() {
    if (fade == Fade::Out) return;
    CancelTweens();
    fade = Fade::Out;
    CanvasGroup->Interactable = false;
    FadeAlpha(1, 0, FADE_OUT_SECONDS, [this] { Owner().SetActive(false); });
}

void AbstractUI::CancelTweens() {
    Tween::CancelAll(*Content);
    Tween::CancelAll(CanvasGroup->Owner());
    fade = Fade::None;
}

void AbstractUI::FadeAlpha(float from, float to, float seconds, std::function<void()> complete) {
    CanvasGroup->Alpha = from;
    Tween::Value(*CanvasGroup, from, to, seconds, [group = CanvasGroup](float alpha) { group->Alpha = alpha; })
        .Eased(engine::Ease::InOutQuad)
        .Then([self = engine::Ptr(this), complete] {
            if (self) complete();
        });
}

}  // namespace game
