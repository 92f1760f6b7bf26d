#include "modules/parts/PressableButton.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/visuals/HideOnLightsChange.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

constexpr float COMPLETION_DELAY = 1;

}  // namespace

ENGINE_REGISTER(PressableButton);

void PressableButton::OnStarted() {
    Animator = GetComponentInChildren<engine::Animator>();
}

void PressableButton::SetColor(ButtonColor color) {
    const bool hasLightLabel = color == ButtonColor::red || color == ButtonColor::blue;
    text->Colour = hasLightLabel ? LightTextColor : DarkTextColor;
    if (auto* hider = text->GetComponent<HideOnLightsChange>()) hider->SetEnabled(hasLightLabel);
    Cap->SetMaterial(engine::NameOf(color));
}

void PressableButton::SetTerm(const std::string& term) {
    Localization::SetTerm(term, text->Owner());
}

void PressableButton::Interact() {
    InteractiveObject::Interact();
    if (Animator) {
        Animator->SetTrigger("WasPressed");
        Animator->SetBool("Pressed", true);
        completion.Stop();
        completion = StartTask(CompleteLater());
    } else {
        InvokeOnInteractComplete();
    }
    engine::Audio::PlayFollowing("bb-press-in", Owner());
    if (parentComponent) parentComponent->OnHold();
}

engine::Task PressableButton::CompleteLater() {
    co_await engine::Seconds(COMPLETION_DELAY);
    InvokeOnInteractComplete();
}

void PressableButton::InteractEnded() {
    if (!isInteracting) return;
    // First, since a release that ends the bomb clears the selection, and so comes here again.
    InteractiveObject::InteractEnded();
    if (parentComponent) parentComponent->OnRelease();
    if (Animator) Animator->SetBool("Pressed", false);
    completion.Stop();
    engine::Audio::PlayFollowing("bb-press-release", Owner());
}

}  // namespace game
