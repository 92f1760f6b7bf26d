#pragma once

#include "core/needy/NeedyComponent.h"

namespace game {

class Capacitor;
class DeathBar;
class DeathBarParent;
class LightBulb;
class SpringedSwitch;
class ToneGenerator;

/// The capacitor discharge module. Once awake it never rests: a bar fills and a tone rises as its countdown runs, and
/// holding the lever winds the countdown back. At zero the capacitor bursts, for one strike, and is dead for good.
class NeedyDischargeComponent : public NeedyComponent {
public:
    engine::Ptr<game::DeathBarParent> DeathBarParent;
    engine::Ptr<SpringedSwitch> DischargeButton;
    /// Each second of holding adds this, divided by `CountdownTime`, to a countdown that runs on. So the lever wins
    /// time back only when this is the larger of the two.
    float DischargeSpeed = 5;
    engine::Ptr<LightBulb> DischargeLight;
    engine::Ptr<game::Capacitor> Capacitor;
    engine::Ptr<game::ToneGenerator> ToneGenerator;
    float MaxTone = 0;  ///< Hz, at zero
    float MinTone = 0;
    float ToneStartTime = 0;  ///< seconds of the countdown that pass in silence

    std::string DescribePuzzle() const override;

private:
    void OnEnabled() override;
    void OnStarted() override;
    void OnStep() override;
    void OnDisabled() override;
    void ResetAndStart() override;
    void OnTimerExpired() override;
    /// The tone is warning enough.
    void OnTimerWarn() override {}

    void OnPush() { buttonHeld = true; }
    void OnRelease() { buttonHeld = false; }
    void ShowCharge(bool isDischarging);
    void PlayTone();

    bool buttonHeld = false;
    engine::Ptr<DeathBar> deathBarCountdown;

    BOOST_DESCRIBE_CLASS(NeedyDischargeComponent, (NeedyComponent),
                         (DeathBarParent, DischargeButton, DischargeSpeed, DischargeLight, Capacitor, ToneGenerator,
                          MaxTone, MinTone, ToneStartTime),
                         (), ())
};

}  // namespace game
