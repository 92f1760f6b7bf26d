#pragma once

#include "engine/time/Task.h"
#include "progress/missions/ComponentTypeEnum.h"

namespace engine {
class Component;
}

namespace game {

class BombComponent;
class DefuseBot;

/// Turns what one kind of module shows, and the rules, into the defuser's moves. A solver serves every module of its
/// kind and keeps nothing from step to step. The defuser has entered the module when a step begins; a step makes the
/// next moves, or none when there is nothing to do.
class AbstractSolver {
public:
    const ComponentTypeEnum ComponentType;
    DefuseBot& defuseBot;

    AbstractSolver(DefuseBot& bot, ComponentTypeEnum componentType) : ComponentType(componentType), defuseBot(bot) {}
    virtual ~AbstractSolver() = default;

    virtual bool IsReadyToBeSolved(const BombComponent& component) const = 0;
    virtual engine::Task PerformSolveStep(BombComponent& component) = 0;
    virtual engine::Task PerformStrikeStep(BombComponent& component) = 0;
    /// Whether the defuser may turn to another module before this one is solved.
    virtual bool CanBeInterrupted() const { return true; }
    virtual bool CanCauseStrike(const BombComponent& component) const;

protected:
    /// Presses a button or cuts a wire of the module; does nothing for none.
    engine::Task Press(const engine::Component* part) const;
    /// One of the other three of four, at random.
    static int WrongNeighbour(int correctIndex);
};

}  // namespace game
