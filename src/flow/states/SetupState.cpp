#include "flow/states/SetupState.h"

#include "engine/Engine.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

const engine::Logger setupStateLog("State");

}  // namespace

ENGINE_REGISTER(SetupState);

void SetupState::EnterState() {
    setupStateLog.Info("Enter SetupState");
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
    setupStateLog.Info("Exit SetupState");
    isEntered = false;
}

}  // namespace game
