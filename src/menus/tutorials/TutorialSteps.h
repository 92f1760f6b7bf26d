#pragma once

#include "core/interaction/Selectable.h"
#include "menus/tutorials/TwoBombTutorialScreen.h"

namespace game {

/// Leads from one lesson on the two bombs to the next. Each tutorial has an enumeration of the steps in the order in
/// which it takes them. No event leads backwards, but for the way out of the second bomb's wires.
template <class Step>
class TutorialSteps : public TwoBombTutorialScreen {
public:
    using State = Step;

    State CurrentState() const { return currentState; }

protected:
    /// What follows the three lessons whose order differs.
    struct Order {
        State AfterSecondPickUp, AfterButton, AfterTurn;
    };

    explicit TutorialSteps(Order order) : order(order) {}

    void StartTutorial() override { SetState(State::SelectBomb); }
    /// Comes before the step's own actions.
    virtual void OnStateEntered(State state) = 0;

private:
    void SetState(State state) {
        if (paused || state == currentState) return;
        const State previous = std::exchange(currentState, state);
        OnStateEntered(state);
        Enter(previous);
    }

    /// An action that chimes and goes on, unless the tutorial is past that lesson.
    Action Reward(State lesson, State next) {
        return [this, lesson, next] {
            if (currentState > lesson) return;
            PlayCorrectSound();
            SetState(next);
        };
    }

    Action Move(State from, State to) {
        return [this, from, to] {
            if (currentState == from) SetState(to);
        };
    }

    void Enter(State previous) {
        switch (currentState) {
            case State::SelectBomb: return WhenInteractedWith(*Bomb1, Reward(State::SelectBomb, State::CutWire));
            case State::CutWire: return WhenRightWireIsCut(*Bomb1, Reward(State::CutWire, State::PlacingNewBomb));
            case State::PlacingNewBomb:
                return PlaceSecondBomb(
                    [this](bool isHandFree) { SetState(isHandFree ? State::SelectNewBombB : State::SelectNewBombA); });
            case State::SelectNewBombA: WatchForPuttingDown(); return WatchForSecondPickUp();
            case State::SelectNewBombB:
                if (previous != State::SelectNewBombA) WatchForSecondPickUp();
                return;
            case State::PressButton:
                if (previous != State::PressButtonDeselectWires) WatchSecondBombsModules();
                return;
            case State::Rotate: return WatchRotation(Reward(State::Rotate, order.AfterTurn));
            case State::DeselectAndFinish: return WhenLetGo([this] { Finish(); });
            default: return;
        }
    }

    void WatchForPuttingDown() {
        WhenLetGo([this] { MoveFirstBombsTarget(); });
        WhenLetGo(Move(State::SelectNewBombA, State::SelectNewBombB));
        WhenInteractedWith(*Bomb2, [this] { MoveFirstBombsTarget(); });
    }

    void WatchForSecondPickUp() { WhenInteractedWith(*Bomb2, Reward(State::SelectNewBombB, order.AfterSecondPickUp)); }

    void WatchSecondBombsModules() {
        WhenButtonIsReleased(Reward(State::PressButtonDeselectWires, order.AfterButton));
        WhenInteractedWith(*Bomb2WireModule, Move(State::PressButton, State::PressButtonDeselectWires));
        WhenWireModuleIsLeft(Move(State::PressButtonDeselectWires, State::PressButton));
    }

    Order order;
    State currentState = State::Waiting;
};

}  // namespace game
