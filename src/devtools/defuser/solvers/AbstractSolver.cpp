#include "devtools/defuser/solvers/AbstractSolver.h"

#include "core/BombComponent.h"
#include "core/interaction/Selectable.h"
#include "devtools/defuser/DefuseBot.h"
#include "engine/time/Random.h"

namespace game {

bool AbstractSolver::CanCauseStrike(const BombComponent& component) const {
    return !component.IsSolved;
}

engine::Task AbstractSolver::Press(const engine::Component* part) const {
    return part ? defuseBot.ChangeToAndSelect(part->NeedComponent<Selectable>()) : engine::Task();
}

int AbstractSolver::WrongNeighbour(int correctIndex) {
    constexpr int CHOICES = 4;
    return (correctIndex + engine::Random::Logic().Range(1, CHOICES)) % CHOICES;
}

}  // namespace game
