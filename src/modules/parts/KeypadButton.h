#pragma once

#include "core/interaction/InteractiveObject.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Text.h"
#include "input/AbstractHapticUtil.h"
#include "modules/parts/IButtonParent.h"

namespace game {

/// The small push button of most modules. It travels along its parent's y, clicks, asks its owner whether the press
/// was right, and shows the answer on its lamps, if it has any.
class KeypadButton : public InteractiveObject {
public:
    enum class AnimationState { Idle, PushDown, Release, Emerge, Sink };
    BOOST_DESCRIBE_NESTED_ENUM(AnimationState, Idle, PushDown, Release, Emerge, Sink)
    enum class LEDState { Off, Correct, Wrong };

    static constexpr float WRONG_FLASH_TIME = 1;

    engine::OptionalPtr<engine::Text> Text;
    engine::OptionalPtr<engine::GameObject> SymbolImage;
    IButtonParent* ParentComponent = nullptr;  ///< none refuses every press
    int ButtonIndex = 0;
    /// Gives the height when the button's own object has no mesh.
    engine::OptionalPtr<engine::MeshRenderer> ButtonVisual;
    /// A press goes half this far down, so with 0 it does not move.
    float ButtonHeightOverride = 0;
    engine::OptionalPtr<engine::GameObject> LED_Off;
    engine::OptionalPtr<engine::GameObject> LED_Correct;
    engine::OptionalPtr<engine::GameObject> LED_Wrong;
    bool IsStayingDown = false;
    PushEvent OnPush;  ///< whatever the owner answers
    float PunchAmplitudeModifier = 1;

    /// Gives the buttons their owner, and numbers them in this order.
    template <class Buttons = std::initializer_list<KeypadButton*>>
    static void JoinAll(const Buttons& buttons, IButtonParent& owner) {
        for (int index = 0; const engine::Ptr<KeypadButton> button : buttons) {
            button->ParentComponent = &owner;
            button->ButtonIndex = index++;
        }
    }

    /// Of the label, which gets a `Localize` if it has none.
    void SetTerm(const std::string& term);
    std::string GetTerm() const;
    /// Whatever the owner wants to attach.
    void SetValue(std::string newValue) { value = std::move(newValue); }
    const std::string& GetValue() const { return value; }

    void Interact() override;
    void InteractEnded() override;

    void SetLEDState(LEDState state);
    void SetAnimation(AnimationState state);
    /// Only stores the state. `Sink`, set before the button is created, makes it begin out of sight.
    void SetAnimationNoTween(AnimationState state) { currentAnimationState = state; }
    /// From the rest position, upwards.
    float ButtonOffset() const { return buttonOffset; }
    void ResetBaseLocalPosition();
    /// Frees a button that stays down.
    void Reset();

protected:
    void OnCreated() override;
    /// At the start of each press that counts.
    virtual void ShowPressed() {}

    HapticType haptic = HapticType::KeypadButton;
    bool clicks = true;

private:
    bool IsLocked() const { return ParentComponent && ParentComponent->IsLocked(); }
    /// Or on its way there. A press must not bring it back up.
    bool IsSunk() const { return currentAnimationState == AnimationState::Sink; }
    float MeasureHeight() const;
    float SunkOffset() const;
    void UpdateButtonOffsetTween(float offset);
    engine::Task FlashWrong();

    std::string value;
    bool isBeingPushed = false;
    float buttonOffset = 0;
    engine::Vec3 baseLocalPosition{0};
    AnimationState currentAnimationState = AnimationState::Idle;
    float buttonHeight = 0;

    BOOST_DESCRIBE_CLASS(KeypadButton, (InteractiveObject),
                         (Text, SymbolImage, ButtonIndex, ButtonVisual, ButtonHeightOverride, LED_Off, LED_Correct,
                          LED_Wrong, PunchAmplitudeModifier),
                         (), (currentAnimationState))
};

}  // namespace game
