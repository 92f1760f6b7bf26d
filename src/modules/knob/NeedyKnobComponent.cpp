#include "modules/knob/NeedyKnobComponent.h"

#include "core/Bomb.h"
#include "core/needy/NeedyTimer.h"
#include "core/needy/SevenSegDisplay.h"
#include "engine/Engine.h"
#include "engine/data/Enums.h"
#include "modules/knob/NeedyKnobLED.h"
#include "modules/knob/NeedyKnobTouchUI.h"
#include "modules/knob/PointingKnob.h"
#include "modules/knob/Rotater.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

/// `None` is drawn too, and leaves the dial upright.
constexpr int DIRECTION_COUNT = static_cast<int>(Direction::None) + 1;

}  // namespace

ENGINE_REGISTER(NeedyKnobComponent);

void NeedyKnobComponent::OnCreated() {
    NeedyComponent::OnCreated();
    auto* arrows = dynamic_cast<NeedyKnobTouchUI*>(touchUI.Get());
    if (!arrows) return;
    arrows->OnLeft.Add(PointingKnob.Get(), &game::PointingKnob::RotateLeft);
    arrows->OnRight.Add(PointingKnob.Get(), &game::PointingKnob::RotateRight);
    PointingKnob->EnableInteraction(false);
}

void NeedyKnobComponent::ResetAndStart() {
    NeedyComponent::ResetAndStart();
    if (!Bomb->IsSolved()) Randomize();
}

void NeedyKnobComponent::Randomize() {
    engine::Random& random = engine::Random::Logic();
    RotationBacking->SetTargetRotation(static_cast<Direction>(random.Range(0, DIRECTION_COUNT)));
    const auto rules = RuleManager::Instance().NeedyKnobRuleSet();
    LEDConfiguration = rules->LEDConfigurations[random.Index(rules->LEDConfigurations.size())];
    MatchLEDsToConfig(DisplayedSeconds() <= PanicSecondsRemaining ? LEDState::Panic : LEDState::Normal);
}

void NeedyKnobComponent::OnStep() {
    if (DisplayedSeconds() == PanicSecondsRemaining) MatchLEDsToConfig(LEDState::Panic);
}

void NeedyKnobComponent::OnTimerExpired() {
    const bool isRight = PointingKnob->CurrentRotation() == Solution();
    LEDConfiguration.reset();
    if (isRight)
        HandlePass();
    else
        HandleStrike(InteractionTypeEnum::Needy);
    MatchLEDsToConfig(LEDState::Normal);
    NeedyComponent::OnTimerExpired();
}

void NeedyKnobComponent::TurnOff(bool) {
    NeedyComponent::TurnOff(false);
    LEDConfiguration.reset();
    MatchLEDsToConfig(LEDState::Normal);
}

void NeedyKnobComponent::MatchLEDsToConfig(LEDState state) {
    const game::LEDConfiguration pattern = GetLEDConfiguration();
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        NeedyKnobLED& lamp = *LEDs.at(i);
        if (!pattern[i])
            lamp.SetInactive();
        else if (state == LEDState::Panic)
            lamp.StartPanic();
        else
            lamp.SetPass();
    }
}

LEDConfiguration NeedyKnobComponent::GetLEDConfiguration() const {
    return LEDConfiguration.value_or(game::LEDConfiguration{});
}

int NeedyKnobComponent::DisplayedSeconds() const {
    return timer->Display->DisplayValue();
}

Direction NeedyKnobComponent::Solution() const {
    return RuleManager::Instance().NeedyKnobRuleSet()->GetSolution(*this);
}

std::string NeedyKnobComponent::DescribePuzzle() const {
    if (!LEDConfiguration) return NeedyComponent::DescribePuzzle();
    std::string lamps;
    for (int i = 0; i < std::ssize(*LEDConfiguration); ++i) {
        if (Positions::KNOB_LEDS.PositionOf(i).Column == 0) lamps += ' ';
        lamps += (*LEDConfiguration)[i] ? 'X' : '-';
    }
    return fmt::format("lamps:{}\npoint: {}", lamps, engine::NameOf(Solution()));
}

}  // namespace game
