#pragma once

#include "devtools/defuser/solvers/AbstractSolver.h"

namespace game {

/// Tunes one frequency further in each step, and then transmits.
class MorseCodeSolver : public AbstractSolver {
public:
    explicit MorseCodeSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::Morse) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
};

/// Cuts the first whole wire that must be cut, or must not.
class VennSolver : public AbstractSolver {
public:
    explicit VennSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::Venn) {}

    bool IsReadyToBeSolved(const BombComponent&) const override { return true; }
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
    bool CanCauseStrike(const BombComponent& component) const override;
};

/// Cuts what the page asks for and goes on, or goes on too early.
class WireSequenceSolver : public AbstractSolver {
public:
    explicit WireSequenceSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::WireSequence) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
};

/// Searches the way anew before every move. A wrong move is a strike only where a wall stands.
class MazeSolver : public AbstractSolver {
public:
    explicit MazeSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::Maze) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
};

/// Turns every wrong spinner by one letter in each step, and submits when none is wrong.
class PasswordSolver : public AbstractSolver {
public:
    explicit PasswordSolver(DefuseBot& bot) : AbstractSolver(bot, ComponentTypeEnum::Password) {}

    bool IsReadyToBeSolved(const BombComponent& component) const override;
    engine::Task PerformSolveStep(BombComponent& component) override;
    engine::Task PerformStrikeStep(BombComponent& component) override;
};

}  // namespace game
