// The defuser's waits, and its ways between title, rooms and rounds.

#include <boost/core/demangle.hpp>

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "devtools/defuser/Attempts.h"
#include "devtools/defuser/DefuseBot.h"
#include "devtools/defuser/Whereabouts.h"
#include "devtools/testing/TestMissionData.h"
#include "devtools/testing/TimeoutTask.h"
#include "engine/Engine.h"
#include "engine/scene/Scenes.h"
#include "flow/rooms/Room.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuPage.h"
#include "menus/results/ResultPage.h"

namespace game {
namespace {

using engine::Ptr;
using engine::Task;
using State = SceneManager::State;

/// States and screens on one way to the setup room. A first run has about a dozen.
constexpr int MOST_LEGS = 60;

}  // namespace

Task DefuseBot::WaitForState(State state) {
    logger.Debug("WaitForState: {0} (current: {1})", engine::NameOf(state), Whereabouts::NameOfState());
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (!Whereabouts::IsIn(state)) co_await engine::EndOfFrame();
}

Task DefuseBot::WaitForLightsOn() {
    logger.Debug("WaitForLightsOn");
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (!Whereabouts::AreLightsOn()) co_await engine::EndOfFrame();
}

Task DefuseBot::WaitForEngineActiveScene(std::string sceneName) {
    logger.Debug("WaitForEngineActiveScene: {0} (current: {1})", sceneName, engine::Scenes::ActiveName());
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (engine::Scenes::ActiveName() != sceneName) co_await engine::EndOfFrame();
}

Task DefuseBot::WaitForEngineScene(std::string sceneName) {
    logger.Debug("Waiting for scene: {0}", sceneName);
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/false);
    while (engine::Scenes::ActiveName() != sceneName) co_await engine::EndOfFrame();
    logger.Debug("Current scene is now: {0}", sceneName);
}

Task DefuseBot::WaitForScreen(const std::type_info& type, bool (*isOfType)(const MenuScreen*)) {
    logger.Debug("Waiting for {0}", boost::core::demangle(type.name()));
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/false);
    while (!isOfType(Whereabouts::ScreenWithInput()) || !moves->Selection()) co_await engine::EndOfFrame();
}

Task DefuseBot::WaitForTitle() {
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (!Whereabouts::IsTitleListening()) co_await engine::EndOfFrame();
}

Task DefuseBot::WaitForSetupRoom() {
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (!Whereabouts::IsAtSetupTable()) co_await engine::EndOfFrame();
}

void DefuseBot::VerifyState(State expectedState) const {
    if (!Whereabouts::IsIn(expectedState))
        logger.Error("Wrong state! Expected: {0} Actual: {1}", engine::NameOf(expectedState),
                     Whereabouts::NameOfState());
}

Task DefuseBot::ProgressPastTitleScreen() {
    if (SceneManager::Instance) {
        logger.Error(
            "ProgressPastTitleScreen was called, but a SceneManager exists so we aren't at the title screen anymore.");
        co_return;
    }
    // It may never be seen to listen: the player's settings can have it skipped.
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (!SceneManager::Instance || Whereabouts::IsIn(State::Transitioning)) {
        if (Whereabouts::IsTitleListening()) co_await moves->Continue();
        co_await engine::EndOfFrame();
    }
}

Task DefuseBot::GoToSetupRoom() {
    logger.Debug("GoToSetupRoom");
    Attempts legs("reach the setup room", MOST_LEGS);
    while (!Whereabouts::IsAtSetupTable() && legs.NextInAnyState()) co_await GoOneLeg();
}

Task DefuseBot::GoToSetupRoomRegardlessOfSaveData() {
    co_await PassFirstRunScreens();
    co_await GoToSetupRoom();
}

Task DefuseBot::GoOneLeg() {
    const std::string start = Whereabouts::Describe();
    logger.Debug("On the way to the setup room: {0}", start);
    const TimeoutTask timeout(DefaultTimeout, /*useRealTime=*/true);
    while (!Whereabouts::IsAtSetupTable() && Whereabouts::Describe() == start) {
        Task step = StepTowardsSetupRoom();
        co_await step;
        co_await engine::EndOfFrame();
    }
}

Task DefuseBot::StepTowardsSetupRoom() {
    if (!SceneManager::Instance) return Whereabouts::IsTitleListening() ? moves->Continue() : Task();
    if (Whereabouts::IsFading()) return {};
    switch (const State state = SceneManager::Instance->CurrentState()) {
        case State::Transitioning: return {};
        case State::Gameplay: return moves->Selection() ? LeaveRound() : Task();
        case State::PostGame: return StepPastResults();
        case State::Setup: return Whereabouts::IsInManual() ? LetGo() : Task();
        case State::Unlock:
        case State::ModManager: {
            MenuScreen* screen = Whereabouts::ScreenWithInput();
            return screen ? StepThrough(*screen) : Task();
        }
        default: logger.Error("GoToSetupRoom but current state is {0}", engine::NameOf(state)); return {};
    }
}

// A press may only end the typing, so it takes two.
Task DefuseBot::StepPastResults() {
    const auto* page = engine::World::FindComponent<ResultPage>();
    return page && moves->Selection() ? ChangeToAndSelect(page->FirstButton()) : Task();
}

Task DefuseBot::LeaveRound() {
    const MainMenu& dossier = *SceneManager::Instance->CurrentRoom()->MainMenu;
    const MenuPage& page = *dossier.Page(MenuPageEnum::GameplayMenu);
    const engine::GameObject* entry = page.Owner().Find("ReturnToSetupRoom");
    if (!entry) throw std::logic_error("The dossier has no entry \"ReturnToSetupRoom\"");
    const Ptr wayOut = &entry->NeedComponent<Selectable>();

    Attempts attempts("leave the round");
    while (Whereabouts::IsIn(State::Gameplay) && attempts.Next()) {
        Task move = moves->Held() != dossier.FloatingHoldable ? PickupHoldable(*dossier.FloatingHoldable)
                    : moves->IsWithinReach(*wayOut)           ? ChangeToAndSelect(*wayOut)
                                                              : LetGo();
        co_await move;
    }
}

std::string DefuseBot::DescribeMission() const {
    return currentMissionData ? currentMissionData->ToString() : "";
}

Task DefuseBot::PickupHoldable(FloatingHoldable& desiredHoldable) {
    logger.Debug("PickupHoldable: {0}", desiredHoldable.Name());
    const Selectable& target = desiredHoldable.NeedComponent<Selectable>();
    Attempts attempts("pick up " + desiredHoldable.Name());
    while (moves->Held() != &desiredHoldable && attempts.Next()) {
        Task move = moves->Held() ? LetGo() : ChangeToAndSelect(target);
        co_await move;
    }
}

Task DefuseBot::DropHoldable() {
    logger.Debug("DropHoldable");
    Attempts attempts("put down what it holds");
    while (moves->Held() && attempts.Next()) {
        co_await LetGo();
        co_await engine::EndOfFrame();
    }
}

Task DefuseBot::PressUntil(const engine::Component& button, std::function<bool()> isDone) {
    const Ptr target = &button.NeedComponent<Selectable>();
    Attempts attempts("get what it wants from " + button.Name());
    while (!isDone() && attempts.Next()) co_await ChangeToAndSelect(*target);
}

}  // namespace game
