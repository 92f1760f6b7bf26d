#include "modules/button/ButtonComponent.h"

#include "core/Bomb.h"
#include "core/TimerComponent.h"
#include "engine/Engine.h"
#include "input/QvInputManager.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

template <class Enum>
Enum DrawValue() {
    const std::vector<Enum> values = engine::ValuesOf<Enum>();
    return values[engine::Random::Logic().Index(values.size())];
}

/// A release that is only thought of, to learn what the rules would say.
struct ImaginedRelease : IButtonModule {
    const IButtonModule& Module;
    std::optional<BigButtonLEDColor> Strip;  ///< none for a tap
    int Digit;

    ImaginedRelease(const IButtonModule& module, std::optional<BigButtonLEDColor> strip = {}, int digit = 0)
        : Module(module), Strip(strip), Digit(digit) {}

    bool IsRight() const { return RuleManager::Instance().ButtonRuleSet()->ButtonReleased(*this); }

    const IBombFacts& BombFacts() const override { return Module.BombFacts(); }
    std::string ModuleName() const override { return Module.ModuleName(); }
    ButtonColor GetButtonColor() const override { return Module.GetButtonColor(); }
    ButtonInstruction GetButtonInstruction() const override { return Module.GetButtonInstruction(); }
    BigButtonLEDColor GetIndicatorColor() const override { return Strip.value_or(BigButtonLEDColor::Red); }
    bool IsHolding() const override { return Strip.has_value(); }
    std::string GetTimerText() const override { return std::to_string(Digit); }
};

std::string DescribeAnswer(const IButtonModule& module) {
    if (ImaginedRelease(module).IsRight()) return "tap";
    std::vector<std::string> releases;
    for (const BigButtonLEDColor strip : engine::ValuesOf<BigButtonLEDColor>())
        for (int digit = 0; digit <= 9; ++digit)
            if (ImaginedRelease(module, strip, digit).IsRight())
                releases.push_back(fmt::format("{} {}", engine::NameOf(strip), digit));
    return fmt::format("hold, and release at: {}", fmt::join(releases, ", "));
}

}  // namespace

ENGINE_REGISTER(ButtonComponent);

std::string ButtonComponent::TermOf(ButtonInstruction instruction) {
    constexpr std::array TERMS = {"BigButton/rule_press", "BigButton/rule_hold", "BigButton/rule_abort",
                                  "BigButton/rule_detonate"};
    return TERMS.at(static_cast<int>(instruction));
}

void ButtonComponent::OnStarted() {
    BombComponent::OnStarted();
    button->parentComponent = this;
    SetButtonInstruction(DrawValue<ButtonInstruction>());
    SetButtonColor(DrawValue<ButtonColor>());
    SetIndicatorOff();
    Lid->OnMoved.Add(this, [this](bool open) { logger.Info("{0} lid", open ? "open" : "close"); });
}

void ButtonComponent::OnStep() {
    if (hold.Step()) SetIndicatorColor(DrawValue<BigButtonLEDColor>());
    if (QvInputManager::IsMotionControlMode()) Lid->FollowHighlight();
}

void ButtonComponent::OnRelease() {
    hold.Release(Owner());
    // A hand may let go of it only after the explosion, or after the defusal of the last module.
    if (button->IsActiveAndEnabled()) {
        if (RuleManager::Instance().ButtonRuleSet()->ButtonReleased(*this))
            HandlePass();
        else
            HandleStrike(InteractionTypeEnum::BigButton);
    }
    hold.Clear();
    SetIndicatorOff();
}

void ButtonComponent::SetButtonColor(ButtonColor color) {
    buttonColor = color;
    button->SetColor(color);
}

void ButtonComponent::SetButtonInstruction(ButtonInstruction instruction) {
    buttonInstruction = instruction;
    button->SetTerm(TermOf(instruction));
}

void ButtonComponent::SetIndicatorColor(BigButtonLEDColor color) {
    indicatorColor = color;
    ShowLamp(std::array{LED_Red, LED_Blue, LED_Yellow, LED_White}.at(static_cast<int>(color)));
}

void ButtonComponent::ShowLamp(const engine::GameObject* shown) {
    for (engine::GameObject* lamp : {LED_Off, LED_Red, LED_White, LED_Blue, LED_Yellow}) lamp->SetActive(lamp == shown);
}

std::string ButtonComponent::GetTimerText() const {
    const TimerComponent* timer = Bomb->GetTimer();
    return timer ? timer->text->Content : "";
}

std::string ButtonComponent::DescribePuzzle() const {
    return fmt::format("button: {}, {}\n{}", engine::NameOf(buttonColor), engine::NameOf(buttonInstruction),
                       DescribeAnswer(*this));
}

}  // namespace game
