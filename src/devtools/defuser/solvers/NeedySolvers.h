#pragma once

#include "devtools/defuser/solvers/AbstractSolver.h"

namespace game {

/// Says yes to venting and no to detonating, or the opposite.
class NeedyVentSolver : public AbstractSolver {
public:
    explicit NeedyVentSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::NeedyVentGas) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
};

/// Holds the lever until the countdown is full again. Its way to a strike is to do nothing.
class NeedyDischargeSolver : public AbstractSolver {
public:
    explicit NeedyDischargeSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::NeedyCapacitor) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
};

/// Turns the knob to its answer, or off it; the strike comes when the countdown ends.
class NeedyKnobSolver : public AbstractSolver {
public:
    explicit NeedyKnobSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::NeedyKnob) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;

    static bool IsInCorrectPosition(const BombComponent& component);
};

}  // namespace game
