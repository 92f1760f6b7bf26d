#include "flow/rooms/GameplayRoom.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/scene/PrototypeCheck.h"
#include "input/QvInputManager.h"
#include "menus/dossier/MainMenu.h"

namespace game {

ENGINE_REGISTER(GameplayRoom);

const bool CHECKS_GAMEPLAY_ROOM = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    const auto* room = object.GetComponent<GameplayRoom>();
    if (!room) return;
    engine::RequireReference(room->BombSpawnPosition, "GameplayRoom", "BombSpawnPosition");
    engine::RequireReference(room->CameraAnimator, "GameplayRoom", "CameraAnimator");
});

void GameplayRoom::OnCreated() {
    SpawnObjects();
    UpdateQualityLevel();
}

void GameplayRoom::SpawnObjects() {
    MainMenu = SpawnHoldable(DossierMenuTemplate->Owner(), *DossierSpawn).GetComponent<game::MainMenu>();
    MainMenu->PageToShowOnPickup = MenuPageEnum::GameplayMenu;
}

void GameplayRoom::ActivateCeilingLights() {
    if (CeilingLight) CeilingLight->TurnOn(/*isPacingEvent=*/false);
}

void GameplayRoom::CutTheLights() {
    StartTask(CeilingLight->CutTheLightsRoutine());
}

void GameplayRoom::PopulateLightActions(std::function<void()> turnOnEmergencyLights) {
    PacingActions.clear();
    if (CeilingLight)
        PacingActions.push_back({"Cut the lights", PaceEvent::Idle_DoingWell, [this] { CutTheLights(); }});
    PacingActions.push_back({"Turn on Emergency Lights", PaceEvent::OneMinuteLeft, std::move(turnOnEmergencyLights)});
}

engine::GameObject& GameplayRoom::SpawnHoldable(const engine::GameObject& holdableTemplate,
                                                const HoldableSpawnPoint& spawnPoint) {
    const engine::GameObject& place = spawnPoint.Owner();
    engine::GameObject& object = engine::Instantiate(holdableTemplate, place.Position(), place.Rotation(), &Owner());
    engine::Ptr(object.GetComponent<FloatingHoldable>())->HoldableTarget = spawnPoint.HoldableTarget;
    AddToGrid(object, spawnPoint);
    return object;
}

int GameplayRoom::AddToGrid(const engine::GameObject& holdable, const HoldableSpawnPoint& spawnPoint) {
    const engine::Ptr root = GetComponent<Selectable>();
    const engine::Ptr child = holdable.GetComponent<Selectable>();
    const int cell = spawnPoint.SelectableIndexX + spawnPoint.SelectableIndexY * root->ChildRowLength;
    root->Children.at(cell) = child;
    child->Parent = root;
    root->Init();
    return cell;
}

void GameplayRoom::AddToFreeCell(const engine::GameObject& holdable, HoldableSpawnPoint& spawnPoint) {
    Selectable& root = *engine::Ptr(GetComponent<Selectable>());
    const int count = std::ssize(root.Children);
    int cell = spawnPoint.SelectableIndexX + spawnPoint.SelectableIndexY * root.ChildRowLength;
    while (cell < count && root.Children[cell]) ++cell;
    if (cell >= count) cell = root.GetNextEmptyChildIndex();
    if (cell < 0) {
        cell = count;
        root.Children.resize(count + root.ChildRowLength);
    }
    spawnPoint.SelectableIndexX = cell % root.ChildRowLength;
    spawnPoint.SelectableIndexY = cell / root.ChildRowLength;
    AddToGrid(holdable, spawnPoint);
    if (QvInputManager::Instance->SelectableManager->GetCurrentParent() == &root) root.ActivateChildSelectableAreas();
}

}  // namespace game
