#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "devtools/defuser/Attempts.h"
#include "devtools/defuser/DefuseBot.h"
#include "devtools/testing/TestMissionData.h"
#include "devtools/testing/TimeoutTask.h"
#include "engine/Engine.h"
#include "engine/scene/Scenes.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/rooms/Room.h"
#include "flow/states/GameplayState.h"
#include "flow/states/SetupState.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

using engine::Task;
using State = SceneManager::State;

bool IsInState(State state) {
    return SceneManager::Instance && SceneManager::Instance->CurrentState() == state;
}

bool IsReadyForRound() {
    return IsInState(State::Setup) && SceneManager::Instance->SetupState->IsReady();
}

bool AreLightsOn() {
    const SceneManager* scene = SceneManager::Instance;
    const Room* room = scene ? scene->CurrentRoom() : nullptr;
    const auto* lighting = room ? room->GetComponent<LightmapRoom>() : nullptr;
    return lighting && lighting->LightsOn();
}

FloatingHoldable* Held() {
    return QvInputManager::Instance->SelectableManager->GetCurrentFloatingHoldable();
}

}  // namespace

Task DefuseBot::WaitForState(State state) {
    const SceneManager* scene = SceneManager::Instance;
    logger.Debug("WaitForState: {0} (current: {1})", engine::NameOf(state),
                 scene ? engine::NameOf(scene->CurrentState()) : "null");
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (!IsInState(state)) co_await engine::EndOfFrame();
}

Task DefuseBot::WaitForLightsOn() {
    logger.Debug("WaitForLightsOn");
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (!AreLightsOn()) co_await engine::EndOfFrame();
}

Task DefuseBot::WaitForEngineActiveScene(std::string sceneName) {
    logger.Debug("WaitForEngineActiveScene: {0} (current: {1})", sceneName, engine::Scenes::ActiveName());
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (engine::Scenes::ActiveName() != sceneName) co_await engine::EndOfFrame();
}

Task DefuseBot::GoToSetupRoom() {
    logger.Debug("GoToSetupRoom");
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (!IsReadyForRound()) co_await StepTowardsSetupRoom();
}

Task DefuseBot::StepTowardsSetupRoom() {
    if (IsInState(State::Gameplay)) {
        SceneManager::Instance->ReturnToSetupState();
    } else if (const Selectable* button = IsInState(State::PostGame) ? moves->Selection() : nullptr) {
        // The way on stands in the first column. A press may only end the typing, so it takes two.
        Task move = button->x != 0 ? ChangeSelectionTo(0, 0) : Select();
        co_await move;
    }
    co_await engine::EndOfFrame();
}

Task DefuseBot::StartMission(std::shared_ptr<TestMissionData> missionData) {
    logger.Debug("StartMission: {0}", missionData->ToString());
    currentMissionData = missionData;
    SetBombSeed();
    SceneManager& scene = *SceneManager::Instance;
    if (missionData->CustomMission)
        scene.StartCustomMission(*missionData->CustomMission, GameplayState::BombSeedToUse);
    else if (missionData->FreeplaySettings)
        scene.StartFreeplay(*missionData->FreeplaySettings, GameplayState::BombSeedToUse);
    else
        scene.StartMission(missionData->MissionID, GameplayState::BombSeedToUse);
    co_return;
}

void DefuseBot::SetBombSeed() const {
    GameplayState::BombSeedToUse =
        currentMissionData->OverrideBombSeed ? currentMissionData->RequestedBombSeed : GameplayState::RANDOM_SEED;
}

Task DefuseBot::PickupHoldable(FloatingHoldable& desiredHoldable) {
    logger.Debug("PickupHoldable: {0}", desiredHoldable.Name());
    const Selectable& target = *engine::Ptr(desiredHoldable.GetComponent<Selectable>());
    Attempts attempts("pick up " + desiredHoldable.Name());
    while (Held() != &desiredHoldable && attempts.Next()) {
        Task move = Held() ? LetGo() : ChangeToAndSelect(target);
        co_await move;
    }
}

Task DefuseBot::DropHoldable() {
    logger.Debug("DropHoldable");
    Attempts attempts("put down what it holds");
    while (Held() && attempts.Next()) {
        co_await LetGo();
        co_await engine::EndOfFrame();
    }
}

}  // namespace game
