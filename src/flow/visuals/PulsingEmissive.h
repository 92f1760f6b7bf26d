#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace game {

/// Lets its object glow and darken in turn, to draw the eye.
class PulsingEmissive : public engine::Component {
public:
    engine::Color EmissiveColour = engine::WHITE;
    // The four parts of a pulse, in seconds.
    float InTime = 0.5f;
    float EmissivePause = 0.5f;
    float OutTime = 0.5f;
    float NoEmissivePause = 1;
    float QuickOutTime = 0.25f;  ///< from full glow to none, when it stops pulsing

    float TotalDuration() const { return InTime + EmissivePause + OutTime + NoEmissivePause; }
    bool Pulsing() const { return pulsing; }
    /// One that already pulses keeps its rhythm.
    void SetPulsing(bool on);
    void SetPulsingOn() { SetPulsing(true); }
    void SetPulsingOff() { SetPulsing(false); }
    /// Begins a pulse anew.
    void Sync() { timePassed = 0; }

private:
    void OnStarted() override { Show(0); }
    void OnStep() override;
    void OnDisabled() override;

    float GetValue(float t) const;
    void Show(float newValue);

    bool pulsing = false;
    float timePassed = 0;
    float value = 0;

    BOOST_DESCRIBE_CLASS(PulsingEmissive, (engine::Component),
                         (EmissiveColour, InTime, EmissivePause, OutTime, NoEmissivePause, QuickOutTime, SetPulsingOn,
                          SetPulsingOff, Sync),
                         (), ())
};

}  // namespace game
