#include "core/needy/NeedyComponent.h"

#include "core/Bomb.h"
#include "core/BombEvents.h"
#include "core/TimerComponent.h"
#include "core/needy/NeedyActivationUI.h"
#include "core/needy/NeedyTimer.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/states/GameplayState.h"
#include "platform/objects/SceneTemplates.h"

namespace game {
namespace {

// Seconds from another module's strike or pass to the check whether this one wakes.
constexpr float DELAY_AFTER_STRIKE = 0.75f;
constexpr float DELAY_AFTER_PASS = 0.25f;

NeedyActivationUI* ActivationOverlay() {
    const GameplayState* round = GameplayState::Current();
    return round ? round->NeedyActivationUI() : nullptr;
}

}  // namespace

ENGINE_REGISTER(NeedyComponent);

void NeedyComponent::OnCreated() {
    BombComponent::OnCreated();
    ChangeState(NeedyStateEnum::InitialSetup);
    IsSolvable = false;

    timer = &engine::Instantiate(*SceneTemplates::Instance->NeedyTimerTemplate, &Owner()).NeedComponent<NeedyTimer>();
    timer->ParentComponent = this;
    timer->TotalTime = timer->TimeRemaining = CountdownTime;
    timer->OnTimerExpire.Add(this, &NeedyComponent::OnTimerExpired);
    timer->OnTimerWarn.Add(this, &NeedyComponent::OnTimerWarn);
    timer->OnTimerWarnOff.Add(this, &NeedyComponent::OnTimerWarnOff);
}

void NeedyComponent::OnEnabled() {
    BombComponentEvents::OnComponentStrike.Add(this, [this](const BombComponent& component, bool finalStrike) {
        OnBombChanged(component, finalStrike, DELAY_AFTER_STRIKE);
    });
    BombComponentEvents::OnComponentPass.Add(this, [this](const BombComponent& component, bool finalPass) {
        OnBombChanged(component, finalPass, DELAY_AFTER_PASS);
    });
    BombEvents::OnBombSolved.Add(this, [this] {
        if (!Bomb || Bomb->IsSolved()) TurnOff(true);  // the event tells of any bomb
    });
    BombEvents::OnBombDetonated.Add(this, [this] { TurnOff(false); });
}

void NeedyComponent::OnStarted() {
    BombComponent::OnStarted();
    timer->StopTimer();
    ChangeState(NeedyStateEnum::AwaitingActivation);
    if (Bomb && Bomb->GetTimer()) Bomb->GetTimer()->TimerTick.Add(this, &NeedyComponent::OnBombTimerTick);
}

void NeedyComponent::OnDisabled() {
    BombComponent::OnDisabled();
    BombComponentEvents::OnComponentStrike.Remove(this);
    BombComponentEvents::OnComponentPass.Remove(this);
    BombEvents::OnBombSolved.Remove(this);
    BombEvents::OnBombDetonated.Remove(this);
}

void NeedyComponent::OnBombTimerTick(int elapsed, int) {
    if (hasStarted || elapsed < SecondsBeforeForcedActivation) return;
    logger.Debug("Elapsed time >= secondsBeforeActivation ({0} >= {1}). Activating!", elapsed,
                 SecondsBeforeForcedActivation);
    StartRunning();
}

void NeedyComponent::OnBombChanged(const BombComponent& component, bool isFinal, float delay) {
    if (!isFinal && &component != this && state == NeedyStateEnum::AwaitingActivation)
        StartTask(PlayerChangedBomb(delay));
}

engine::Task NeedyComponent::PlayerChangedBomb(float delay) {
    logger.Debug("PlayerChangedBomb");
    if (changedBombResponseInProgress) co_return;
    changedBombResponseInProgress = true;
    co_await engine::Seconds(delay);
    if (RollForActivation()) StartRunning();
    changedBombResponseInProgress = false;
}

bool NeedyComponent::RollForActivation() {
    if (++playerChangedBombEventCount > 1) {
        logger.Debug("Second PlayerChangedBomb event. Activating!");
        return true;
    }
    const float value = engine::Random::Logic().Value();
    const bool activates = value <= activationChanceAfterFirstChange;
    if (activates)
        logger.Debug("Random.value {0} <= {1}. Activating!", value, activationChanceAfterFirstChange);
    else
        logger.Debug("Random.value {0} > {1}. Not activating.", value, activationChanceAfterFirstChange);
    return activates;
}

void NeedyComponent::StartRunning() {
    if (hasStarted || state == NeedyStateEnum::BombComplete) return;
    hasStarted = true;
    ResetAndStart();
}

void NeedyComponent::ResetAndStart() {
    if (Bomb->IsSolved()) return;
    timer->Reset();
    timer->StartTimer();
    if (NeedyActivationUI* overlay = ActivationOverlay()) overlay->PlayNeedyActivationAnimation();
    engine::Audio::PlayFollowing("needy_activated", Owner());
    ChangeState(NeedyStateEnum::Running);
}

void NeedyComponent::OnTimerWarn() {
    StopWarningSound();
    warningSound = engine::Audio::PlayFollowing("needy_warning", Owner()).StopWithObject();
    if (!warningSound.IsPlaying())
        logger.Error("Tried to play sound effect \"needy_warning\", but PlaySound3DAtTransform returned null!");
}

void NeedyComponent::OnTimerWarnOff() {
    StopWarningSound();
}

void NeedyComponent::StopWarningSound() {
    std::exchange(warningSound, {}).Stop();
}

void NeedyComponent::OnSolved() {
    if (state != NeedyStateEnum::Running) return;
    timer->StopTimer();
    EndPhase(shouldReset && Owner().IsActiveInHierarchy());
}

void NeedyComponent::OnTimerExpired() {
    EndPhase(shouldReset && !Bomb->HasDetonated());
}

void NeedyComponent::EndPhase(bool runsAgain) {
    StopWarningSound();
    if (runsAgain)
        StartTask(WaitAndResetRoutine());
    else
        ChangeState(NeedyStateEnum::Terminated);
}

engine::Task NeedyComponent::WaitAndResetRoutine() {
    ChangeState(NeedyStateEnum::Cooldown);
    const float delay = engine::Random::Logic().Range(ResetDelayMin, ResetDelayMax);
    co_await engine::Seconds(delay);
    ResetAndStart();
}

void NeedyComponent::TurnOff(bool) {
    StopAllTasks();
    if (timer) timer->StopTimer();  // a mod may have cleared away all that lies below its module
    StopWarningSound();
    ChangeState(NeedyStateEnum::BombComplete);
}

float NeedyComponent::TimeRemaining() const {
    return timer->TimeRemaining;
}

std::string NeedyComponent::DescribePuzzle() const {
    return fmt::format("wakes after {} s at the latest, and then allows {} s", SecondsBeforeForcedActivation,
                       timer->TotalTime);
}

}  // namespace game
