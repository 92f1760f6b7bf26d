#pragma once

#include "core/needy/NeedyComponent.h"
#include "rules/sets/NeedyKnobRuleSet.h"

namespace game {

class NeedyKnobLED;
class PointingKnob;
class Rotater;

/// The knob module. In each active phase it lights a pattern of lamps and turns its dial; when the countdown ends, the
/// knob has to point where the manual says for that pattern, as seen from the dial's label.
class NeedyKnobComponent : public NeedyComponent, public INeedyKnobModule {
public:
    int PanicSecondsRemaining = 5;  ///< on the display, when the lit lamps begin to blink
    engine::Ptr<Rotater> RotationBacking;
    /// Stands on the backing, so that its direction counts from there.
    engine::Ptr<game::PointingKnob> PointingKnob;
    /// In the order of `Positions::KNOB_LEDS`.
    std::vector<engine::Ptr<NeedyKnobLED>> LEDs;

    /// None between the active phases.
    std::optional<game::LEDConfiguration> LEDConfiguration;

    game::LEDConfiguration GetLEDConfiguration() const override;
    void TurnOff(bool solved) override;
    std::string DescribePuzzle() const override;

private:
    enum class LEDState { Normal, Panic };

    void OnCreated() override;
    void OnStep() override;
    void ResetAndStart() override;
    void OnTimerExpired() override;

    void Randomize();
    void MatchLEDsToConfig(LEDState state);
    int DisplayedSeconds() const;
    Direction Solution() const;

    BOOST_DESCRIBE_CLASS(NeedyKnobComponent, (NeedyComponent),
                         (PanicSecondsRemaining, RotationBacking, PointingKnob, LEDs), (), ())
};

}  // namespace game
