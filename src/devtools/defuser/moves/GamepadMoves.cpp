#include "devtools/defuser/moves/GamepadMoves.h"

#include "core/interaction/Selectable.h"
#include "devtools/defuser/Attempts.h"
#include "engine/data/Enums.h"
#include "input/QvInputManager.h"
#include "input/gamepad/QvVirtualGamepadDevice.h"

namespace game {
namespace {

using engine::Gamepads;
using engine::Task;

/// One frame for the pressed state and one for the released.
Task TwoFrames() {
    co_await engine::EndOfFrame();
    co_await engine::EndOfFrame();
}

}  // namespace

GamepadMoves::GamepadMoves(const engine::Logger& logger)
    : DefuserMoves(logger), virtualDevice(std::make_shared<QvVirtualGamepadDevice>()) {
    Gamepads::Attach(virtualDevice);
}

GamepadMoves::~GamepadMoves() {
    Gamepads::Detach(virtualDevice);
}

Task GamepadMoves::ChangeSelection(Direction direction) {
    switch (direction) {
        case Direction::Up: return DoAction(actions.ChangeSelectionUp);
        case Direction::Down: return DoAction(actions.ChangeSelectionDown);
        case Direction::Left: return DoAction(actions.ChangeSelectionLeft);
        case Direction::Right: return DoAction(actions.ChangeSelectionRight);
        default: return {};
    }
}

Task GamepadMoves::ChangeSelectionTo(int desiredX, int desiredY) {
    Attempts attempts("move the selection");
    while (attempts.Next()) {
        const Selectable* current = Selection();
        if (!current) {
            co_await engine::EndOfFrame();
            continue;
        }
        if (current->x == desiredX && current->y == desiredY) co_return;

        const Direction sideways = desiredX < current->x ? Direction::Left : Direction::Right;
        if (current->x != desiredX) co_await ChangeSelection(sideways);
        current = Selection();
        if (!current || current->y == desiredY) continue;
        const Direction upOrDown = desiredY < current->y ? Direction::Up : Direction::Down;
        co_await ChangeSelection(upOrDown);
    }
}

Task GamepadMoves::Rotate(Direction direction) {
    return DoAction(direction == Direction::Left ? actions.RotateLeft : actions.RotateRight);
}

Task GamepadMoves::ChangeToFace(const BombFace& targetFace) {
    Attempts attempts("turn the bomb over");
    while (!IsOnFace(targetFace) && attempts.Next()) co_await DoAction(actions.RotateLeft, /*hold=*/true);
    co_await ClearAction(actions.RotateLeft);
}

Task GamepadMoves::DoAction(const Action& action, bool hold) {
    logger.Debug("DoAction: {0} (held={1})", action.Name, hold ? "True" : "False");
    EnsureGamepadControl();
    virtualDevice->DoAction(action, hold);
    co_await TwoFrames();
}

Task GamepadMoves::ClearAction(const Action& action) {
    logger.Debug("ClearAction: {0}", action.Name);
    virtualDevice->ClearAction(action);
    co_await TwoFrames();
}

void GamepadMoves::EnsureGamepadControl() {
    const engine::SharedDevice& current = QvInputManager::CurrentDevice;
    const ControlType type = QvInputManager::CurrentControlType();
    if (current == virtualDevice && type == ControlType::Gamepad && Gamepads::ActiveDevice() == current) return;
    if (std::exchange(hasAssumedControl, true))
        logger.Warn(
            "DefuseBot had to wrestle control back from {0} ({1})! Mistakes are possible since input has been "
            "interrupted!",
            engine::NameOf(type), current == Gamepads::NullDevice() ? "null" : current->Name);
    QvInputManager::Instance->SetControlType(ControlType::Gamepad, /*firstSet=*/false);
    QvInputManager::Instance->SetCurrentDevice(virtualDevice);
}

}  // namespace game
