#include "devtools/defuser/solvers/NeedySolvers.h"

#include "core/Bomb.h"
#include "devtools/defuser/Attempts.h"
#include "devtools/defuser/DefuseBot.h"
#include "modules/knob/NeedyKnobComponent.h"
#include "modules/knob/PointingKnob.h"
#include "modules/parts/KeypadButton.h"
#include "modules/vent/NeedyVentComponent.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using engine::Task;

/// Seconds left on the capacitor below which it is tended.
constexpr float DISCHARGE_THRESHOLD = 20;
/// Seconds above the threshold at which it may be left, without being chosen again at once.
constexpr float DISCHARGE_MARGIN = 2;
/// Seconds left on a needy module that suffice to get there from any other, with a turn of the bomb.
constexpr float URGENT_SECONDS = 14;

bool IsRunning(const BombComponent& component) {
    return dynamic_cast<const NeedyComponent&>(component).State() == NeedyComponent::NeedyStateEnum::Running;
}

bool WantsTending(const BombComponent& module) {
    if (!dynamic_cast<const NeedyComponent*>(&module) || !IsRunning(module)) return false;
    return module.ComponentType != ComponentTypeEnum::NeedyKnob || !NeedyKnobSolver::IsInCorrectPosition(module);
}

/// Another needy module that runs down meanwhile cannot wait for a full discharge.
bool IsNeededElsewhere(const NeedyComponent& capacitor) {
    if (capacitor.TimeRemaining() < DISCHARGE_THRESHOLD + DISCHARGE_MARGIN) return false;
    return std::ranges::any_of(capacitor.Bomb->BombComponents, [](const BombComponent* other) {
        return WantsTending(*other) && static_cast<const NeedyComponent*>(other)->TimeRemaining() < URGENT_SECONDS;
    });
}

const KeypadButton* AnswerOf(const BombComponent& component, bool right) {
    const auto& vent = dynamic_cast<const NeedyVentComponent&>(component);
    return (vent.Question() == NeedyVentComponent::QuestionEnum::VENT) == right ? vent.YesButton : vent.NoButton;
}

Task TurnKnobUntil(DefuseBot& bot, const BombComponent& knob, bool isCorrect) {
    Attempts attempts("turn the knob");
    while (IsRunning(knob) && NeedyKnobSolver::IsInCorrectPosition(knob) != isCorrect && attempts.Next())
        co_await bot.Select();
}

}  // namespace

bool NeedyVentSolver::IsReadyToBeSolved(const BombComponent& component) const {
    return IsRunning(component);
}

Task NeedyVentSolver::PerformSolveStep(BombComponent& component) {
    return Press(AnswerOf(component, /*right=*/true));
}

Task NeedyVentSolver::PerformStrikeStep(BombComponent& component) {
    return Press(AnswerOf(component, /*right=*/false));
}

bool NeedyDischargeSolver::IsReadyToBeSolved(const BombComponent& component) const {
    return dynamic_cast<const NeedyComponent&>(component).TimeRemaining() < DISCHARGE_THRESHOLD;
}

Task NeedyDischargeSolver::PerformSolveStep(BombComponent& component) {
    const auto& capacitor = dynamic_cast<NeedyComponent&>(component);
    while (IsRunning(capacitor) && capacitor.TimeRemaining() < capacitor.CountdownTime && !IsNeededElsewhere(capacitor))
        co_await defuseBot.SelectAndHold();
    co_await defuseBot.ReleaseHeldSelection();
}

Task NeedyDischargeSolver::PerformStrikeStep(BombComponent&) {
    co_await engine::NextFrame();
}

bool NeedyKnobSolver::IsReadyToBeSolved(const BombComponent& component) const {
    return IsRunning(component) && !IsInCorrectPosition(component);
}

Task NeedyKnobSolver::PerformSolveStep(BombComponent& component) {
    return TurnKnobUntil(defuseBot, component, /*isCorrect=*/true);
}

Task NeedyKnobSolver::PerformStrikeStep(BombComponent& component) {
    return TurnKnobUntil(defuseBot, component, /*isCorrect=*/false);
}

bool NeedyKnobSolver::IsInCorrectPosition(const BombComponent& component) {
    const auto& module = dynamic_cast<const NeedyKnobComponent&>(component);
    return RuleManager::Instance().NeedyKnobRuleSet()->GetSolution(module) == module.PointingKnob->CurrentRotation();
}

}  // namespace game
