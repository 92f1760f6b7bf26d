#pragma once

#include "devtools/defuser/moves/DefuserMoves.h"
#include "input/gamepad/DefuserActions.h"

namespace game {

class QvVirtualGamepadDevice;

/// Plays on a virtual gamepad, which is attached for as long as this lives.
class GamepadMoves : public DefuserMoves {
public:
    explicit GamepadMoves(const engine::Logger& logger);
    ~GamepadMoves() override;

    engine::Task ChangeSelection(Direction direction) override;
    engine::Task ChangeSelectionTo(int desiredX, int desiredY) override;
    engine::Task Select() override { return DoAction(actions.Select); }
    engine::Task SelectAndHold() override { return DoAction(actions.Select, /*hold=*/true); }
    engine::Task ReleaseHeldSelection() override { return ClearAction(actions.Select); }
    engine::Task LetGo() override { return DoAction(actions.Deselect); }
    engine::Task Rotate(Direction direction) override;
    engine::Task ChangeToFace(const BombFace& targetFace) override;

private:
    using Action = engine::ActionSet::Action;

    engine::Task DoAction(const Action& action, bool hold = false);
    engine::Task ClearAction(const Action& action);
    void EnsureGamepadControl();

    std::shared_ptr<QvVirtualGamepadDevice> virtualDevice;
    DefuserActions actions;  ///< only to know which control each action presses
    bool hasAssumedControl = false;
};

}  // namespace game
