#pragma once

#include "core/BombComponent.h"
#include "modules/button/ButtonLid.h"
#include "modules/button/HoldTimer.h"
#include "modules/parts/PressableButton.h"
#include "rules/sets/ButtonRuleSet.h"

namespace game {

/// The big button, which is to be tapped, or held until the timer shows the digit that goes with the colour of its
/// strip. Each release is judged.
class ButtonComponent : public BombComponent, public PressableButton::IParent, public IButtonModule {
public:
    engine::Ptr<PressableButton> button;
    engine::Ptr<engine::GameObject> LED_Off, LED_Red, LED_White, LED_Blue, LED_Yellow;
    engine::Ptr<ButtonLid> Lid;

    static std::string TermOf(ButtonInstruction instruction);

    void SetButtonColor(ButtonColor color);
    void SetButtonInstruction(ButtonInstruction instruction);
    void SetIndicatorColor(BigButtonLEDColor color);
    /// `GetIndicatorColor` keeps the colour of the last hold.
    void SetIndicatorOff() { ShowLamp(LED_Off); }

    ButtonColor GetButtonColor() const override { return buttonColor; }
    ButtonInstruction GetButtonInstruction() const override { return buttonInstruction; }
    BigButtonLEDColor GetIndicatorColor() const override { return indicatorColor; }
    bool IsHolding() const override { return hold.IsHolding(); }
    std::string GetTimerText() const override;

    void OnHold() override { hold.Press(Owner()); }
    void OnRelease() override;
    std::string DescribePuzzle() const override;

private:
    void OnStarted() override;
    void OnStep() override;

    void ShowLamp(const engine::GameObject* shown);

    ButtonColor buttonColor = ButtonColor::red;
    ButtonInstruction buttonInstruction = ButtonInstruction::Press;
    BigButtonLEDColor indicatorColor = BigButtonLEDColor::Red;
    HoldTimer hold;

    BOOST_DESCRIBE_CLASS(ButtonComponent, (BombComponent),
                         (button, LED_Off, LED_Red, LED_White, LED_Blue, LED_Yellow, Lid), (), ())
};

}  // namespace game
