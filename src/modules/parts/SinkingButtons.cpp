#include "modules/parts/SinkingButtons.h"

#include "modules/parts/KeypadButton.h"

namespace game::SinkingButtons {
namespace {

constexpr float SECONDS_APART = 0.05f;
constexpr float SECONDS_AFTER_EMERGING = 0.75f;
constexpr float SECONDS_AFTER_SINKING = 1;

}  // namespace

void Adopt(const Buttons& buttons, IButtonParent& owner) {
    KeypadButton::JoinAll(buttons, owner);
    for (KeypadButton* button : buttons) {
        button->SetTerm("General/EMPTY");
        button->SetAnimationNoTween(KeypadButton::AnimationState::Sink);
    }
}

engine::Task Emerge(Buttons buttons) {
    for (const auto& button : buttons) {
        co_await engine::Seconds(SECONDS_APART);
        button->IsStayingDown = false;
        button->SetAnimation(KeypadButton::AnimationState::Emerge);
    }
    co_await engine::Seconds(SECONDS_AFTER_EMERGING);
}

engine::Task Sink(Buttons buttons) {
    for (const auto& button : buttons) {
        co_await engine::Seconds(SECONDS_APART);
        button->SetAnimation(KeypadButton::AnimationState::Sink);
    }
    co_await engine::Seconds(SECONDS_AFTER_SINKING);
}

}  // namespace game::SinkingButtons
