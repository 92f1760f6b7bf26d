#include "flow/states/SetupState.h"

#include "engine/Engine.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

const engine::Logger logger("State");

}  // namespace

ENGINE_REGISTER(SetupState);

void SetupState::EnterState() {
    logger.Info("Enter SetupState");
    isEntered = true;
    QvInputManager::Instance->SetRootSelectable(nullptr);
}

void SetupState::OnFadeInComplete() {
    isReady = true;
    if (StartChosenRound) StartChosenRound();
}

void SetupState::PrepareForExitState() {
    isReady = false;
}

void SetupState::ExitState() {
    logger.Info("Exit SetupState");
    isEntered = false;
}

}  // namespace game
