#pragma once

#include <boost/describe/enum.hpp>

#include "core/BombComponent.h"
#include "engine/audio/Voice.h"

namespace game {

class NeedyTimer;

/// Base of the modules that can never be solved. One sleeps until enough time has passed or the player has worked on
/// the bomb, then counts down; tended or expired, it cools down and starts again until the bomb is over. A subclass
/// brings the question and the judgement: it calls `OnSolved` for a right answer and gives the strikes itself.
class NeedyComponent : public BombComponent {
public:
    enum class NeedyStateEnum { InitialSetup, AwaitingActivation, Running, Cooldown, Terminated, BombComplete };
    BOOST_DESCRIBE_NESTED_ENUM(NeedyStateEnum, InitialSetup, AwaitingActivation, Running, Cooldown, Terminated,
                               BombComplete)

    float CountdownTime = 40;  ///< goes into the timer in this class's `OnCreated`
    float ResetDelayMin = 10;
    float ResetDelayMax = 40;
    int SecondsBeforeForcedActivation = 90;  ///< of bomb time; the generator sets it

    NeedyStateEnum State() const { return state; }
    float TimeRemaining() const;
    /// Wakes it now, unless it has woken before.
    void StartRunning();
    /// The bomb is over: stops for good.
    virtual void TurnOff(bool solved);

    std::string DescribePuzzle() const override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

    /// The one place where the state changes.
    virtual void ChangeState(NeedyStateEnum newState) { state = newState; }
    /// An active phase begins, unless the bomb is solved.
    virtual void ResetAndStart();
    /// The player has answered right.
    virtual void OnSolved();
    virtual void OnTimerExpired();
    virtual void OnTimerWarn();
    /// Time was added back beyond the warning time.
    virtual void OnTimerWarnOff();
    void StopWarningSound();

    engine::Ptr<NeedyTimer> timer;
    bool shouldReset = true;  ///< off, the first active phase is the last
    float activationChanceAfterFirstChange = 0.85f;

private:
    void OnBombTimerTick(int elapsed, int remaining);
    void OnBombChanged(const BombComponent& component, bool isFinal, float delay);
    engine::Task PlayerChangedBomb(float delay);
    bool RollForActivation();
    void EndPhase(bool runsAgain);
    engine::Task WaitAndResetRoutine();

    NeedyStateEnum state = NeedyStateEnum::InitialSetup;
    bool hasStarted = false;
    bool changedBombResponseInProgress = false;
    int playerChangedBombEventCount = 0;
    engine::Voice warningSound;

    BOOST_DESCRIBE_CLASS(NeedyComponent, (BombComponent),
                         (CountdownTime, ResetDelayMin, ResetDelayMax, SecondsBeforeForcedActivation),
                         (shouldReset, activationChanceAfterFirstChange), ())
};

}  // namespace game
