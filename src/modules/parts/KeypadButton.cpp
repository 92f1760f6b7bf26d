#include "modules/parts/KeypadButton.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/localization/Localize.h"
#include "engine/time/Tween.h"
#include "modules/parts/Punch.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

constexpr float DEFAULT_HEIGHT = 0.03f;
// In heights of the button.
constexpr float PUSHED_DEPTH = 0.5f;
constexpr float SUNK_DEPTH = 1.1f;

constexpr float PUSH_SECONDS = 0.25f;
constexpr float SINK_SECONDS = 0.75f;

}  // namespace

ENGINE_REGISTER(KeypadButton);

void KeypadButton::OnCreated() {
    IsStayingDown = false;
    SetLEDState(LEDState::Off);
    ResetBaseLocalPosition();
    buttonHeight = ButtonHeightOverride != 0 ? ButtonHeightOverride : MeasureHeight();
    if (currentAnimationState == AnimationState::Sink) UpdateButtonOffsetTween(SunkOffset());
}

float KeypadButton::MeasureHeight() const {
    const auto* visual = GetComponent<engine::MeshRenderer>();
    if (!visual || !visual->Mesh)
        visual = ButtonVisual ? ButtonVisual.Get() : GetComponentInChildren<engine::MeshRenderer>();
    return visual && visual->Mesh ? visual->LocalBounds().Size.y : DEFAULT_HEIGHT;
}

float KeypadButton::SunkOffset() const {
    return -SUNK_DEPTH * buttonHeight;
}

void KeypadButton::SetTerm(const std::string& term) {
    Text->Owner().GetOrAddComponent<engine::Localize>();
    Localization::SetTerm(term, Text->Owner());
}

std::string KeypadButton::GetTerm() const {
    return Localization::GetTerm(Text->Owner()).value_or("");
}

void KeypadButton::Interact() {
    if (IsLocked() || IsStayingDown) return;
    StopAllTasks();
    ShowPressed();
    isBeingPushed = true;
    if (!IsSunk()) SetAnimation(AnimationState::PushDown);

    if (ParentComponent && ParentComponent->ButtonDown(ButtonIndex)) {
        IsStayingDown = true;
        SetLEDState(LEDState::Correct);
    } else if (Owner().IsActiveInHierarchy()) {
        StartTask(FlashWrong());
    }
    OnPush();
    Punch(Owner(), haptic, PunchAmplitudeModifier);
    if (clicks) engine::Audio::PlayAt("press-in", Owner().Position());
}

void KeypadButton::InteractEnded() {
    if (IsLocked()) return;
    if (isBeingPushed && !IsStayingDown) {
        // A tap of a finger begins and ends in one frame, and is still to be seen.
        if (currentAnimationState == AnimationState::PushDown) buttonOffset = -PUSHED_DEPTH * buttonHeight;
        if (!IsSunk()) SetAnimation(AnimationState::Release);
        if (ParentComponent) ParentComponent->ButtonUp(ButtonIndex);
        if (clicks) engine::Audio::PlayAt("press-release", Owner().Position());
    }
    isBeingPushed = false;
    InteractiveObject::InteractEnded();
}

engine::Task KeypadButton::FlashWrong() {
    SetLEDState(LEDState::Wrong);
    co_await engine::Seconds(WRONG_FLASH_TIME);
    SetLEDState(LEDState::Off);
}

void KeypadButton::SetLEDState(LEDState state) {
    if (LED_Off) LED_Off->SetActive(state == LEDState::Off);
    if (LED_Correct) LED_Correct->SetActive(state == LEDState::Correct);
    if (LED_Wrong) LED_Wrong->SetActive(state == LEDState::Wrong);
}

void KeypadButton::SetAnimation(AnimationState state) {
    currentAnimationState = state;
    engine::Tween::CancelAll(Owner());
    const auto travel = [this](float from, float to, float seconds, engine::Ease ease) {
        return engine::Tween::Value(*this, from, to, seconds, [this](float offset) { UpdateButtonOffsetTween(offset); })
            .Eased(ease);
    };

    switch (state) {
        case AnimationState::Idle: break;
        case AnimationState::PushDown:
            buttonHeight = ButtonHeightOverride;
            travel(buttonOffset, -PUSHED_DEPTH * buttonHeight, PUSH_SECONDS, engine::Ease::OutQuint).Then([this] {
                InvokeOnInteractComplete();
            });
            break;
        case AnimationState::Release: travel(buttonOffset, 0, PUSH_SECONDS, engine::Ease::OutQuint); break;
        case AnimationState::Emerge:
            UpdateButtonOffsetTween(SunkOffset());
            travel(SunkOffset(), 0, SINK_SECONDS, engine::Ease::OutBounce);
            break;
        case AnimationState::Sink:
            buttonOffset = SunkOffset();
            travel(0, SunkOffset(), SINK_SECONDS, engine::Ease::OutBounce);
            break;
    }
}

void KeypadButton::UpdateButtonOffsetTween(float offset) {
    buttonOffset = offset;
    if (currentAnimationState == AnimationState::Idle) return;
    // Below its height it dips under the floor, through which only its rim and its outline would still show.
    const bool isOutOfSight = offset < -buttonHeight;
    engine::Vec3 position = Owner().LocalPosition();
    position.y = baseLocalPosition.y + (isOutOfSight ? SunkOffset() : offset);
    Owner().SetLocalPosition(position);
    const auto* node = GetComponent<Selectable>();
    if (node && node->Highlight) node->Highlight->Opacity = IsSunk() || isOutOfSight ? 0 : 1;
}

void KeypadButton::ResetBaseLocalPosition() {
    baseLocalPosition = Owner().LocalPosition();
}

void KeypadButton::Reset() {
    SetLEDState(LEDState::Off);
    SetAnimation(currentAnimationState == AnimationState::PushDown ? AnimationState::Release : AnimationState::Idle);
    isBeingPushed = false;
    IsStayingDown = false;
}

}  // namespace game
