#include "modules/capacitor/NeedyDischargeComponent.h"

#include "core/needy/NeedyTimer.h"
#include "engine/Engine.h"
#include "modules/capacitor/Capacitor.h"
#include "modules/capacitor/DeathBar.h"
#include "modules/capacitor/LightBulb.h"
#include "modules/capacitor/SpringedSwitch.h"
#include "modules/parts/ToneGenerator.h"

namespace game {
namespace {

constexpr float MAX_VOLUME = 0.25f;

}  // namespace

ENGINE_REGISTER(NeedyDischargeComponent);

void NeedyDischargeComponent::OnEnabled() {
    NeedyComponent::OnEnabled();
    DischargeButton->OnPush.Add(this, &NeedyDischargeComponent::OnPush);
    DischargeButton->OnRelease.Add(this, &NeedyDischargeComponent::OnRelease);
}

void NeedyDischargeComponent::OnStarted() {
    NeedyComponent::OnStarted();
    shouldReset = false;
    deathBarCountdown = DeathBarParent->DeathBar();
    ShowCharge(false);
}

void NeedyDischargeComponent::OnDisabled() {
    NeedyComponent::OnDisabled();
    buttonHeld = false;  // it will not hear of the release
    if (!DischargeButton) return;
    DischargeButton->OnPush.Remove(this);
    DischargeButton->OnRelease.Remove(this);
}

void NeedyDischargeComponent::OnStep() {
    if (!Capacitor->Intact()) return;
    const bool isDischarging = buttonHeld && timer->TimeRemaining <= timer->TotalTime;
    if (isDischarging) timer->TimeRemaining += engine::Time::Delta() * DischargeSpeed / timer->TotalTime;
    ShowCharge(isDischarging);
    if (State() == NeedyStateEnum::BombComplete)
        ToneGenerator->StopTune();
    else if (timer->TimeRemaining < timer->TotalTime)
        PlayTone();
}

void NeedyDischargeComponent::ShowCharge(bool isDischarging) {
    deathBarCountdown->SetValue(1 - timer->TimeRemaining / timer->TotalTime);
    DischargeLight->SetBrightness(isDischarging ? deathBarCountdown->Value() : 0);
}

void NeedyDischargeComponent::PlayTone() {
    const float urgency = engine::InverseLerp(ToneStartTime, timer->TotalTime, timer->TotalTime - timer->TimeRemaining);
    ToneGenerator->SetVolume(MAX_VOLUME * urgency);
    ToneGenerator->PlayFrequency(engine::Lerp(MinTone, MaxTone, urgency));
}

void NeedyDischargeComponent::ResetAndStart() {
    NeedyComponent::ResetAndStart();
    ShowCharge(false);
}

void NeedyDischargeComponent::OnTimerExpired() {
    HandleStrike(InteractionTypeEnum::Needy);
    Capacitor->Explode();
    ToneGenerator->StopTune();
    NeedyComponent::OnTimerExpired();
}

std::string NeedyDischargeComponent::DescribePuzzle() const {
    return fmt::format("{}\nhold: the lever, which wins back {:g} s a second", NeedyComponent::DescribePuzzle(),
                       DischargeSpeed / timer->TotalTime - 1);
}

}  // namespace game
