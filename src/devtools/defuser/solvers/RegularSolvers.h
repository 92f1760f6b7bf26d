#pragma once

#include "devtools/defuser/solvers/AbstractSolver.h"

namespace game {

/// Cuts the one right wire, or the first whole one of the others.
class WireSetSolver : public AbstractSolver {
public:
    explicit WireSetSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::Wires) {}

    bool IsReadyToBeSolved(const BombComponent&) const override { return true; }
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
    bool CanCauseStrike(const BombComponent& component) const override;
};

/// Taps the button, or holds it and lets go on the right digit, all in one step.
class BigButtonSolver : public AbstractSolver {
public:
    explicit BigButtonSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::BigButton) {}

    bool IsReadyToBeSolved(const BombComponent&) const override { return true; }
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
    bool CanBeInterrupted() const override { return false; }
    bool CanCauseStrike(const BombComponent& component) const override;
};

/// Presses the key whose glyph comes next in the column, or the one that comes last.
class KeypadSolver : public AbstractSolver {
public:
    explicit KeypadSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::Keypad) {}

    bool IsReadyToBeSolved(const BombComponent&) const override { return true; }
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
};

/// Answers all sequences before the defuser turns to another module.
class SimonSolver : public AbstractSolver {
public:
    explicit SimonSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::Simon) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
    bool CanBeInterrupted() const override { return false; }
};

/// Presses the first button that the rules judge right, or wrong.
class WhosOnFirstSolver : public AbstractSolver {
public:
    explicit WhosOnFirstSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::WhosOnFirst) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
};

/// Presses the stage's button, or one of the others.
class MemorySolver : public AbstractSolver {
public:
    explicit MemorySolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::Memory) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
};

}  // namespace game
