#include "flow/rooms/GameplayRoom.h"

#include "core/EnvironmentEvents.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/scene/PrototypeCheck.h"
#include "input/QvInputManager.h"
#include "menus/dossier/MainMenu.h"

namespace game {
namespace {

/// Just enough for a player with a gamepad, who finds the selection by nothing else.
constexpr float HIGHLIGHT_IN_THE_DARK = 0.15f;

}  // namespace

ENGINE_REGISTER(GameplayRoom);

const bool CHECKS_GAMEPLAY_ROOM = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    const auto* room = object.GetComponent<GameplayRoom>();
    if (!room) return;
    engine::RequireReference(room->BombSpawnPosition, "GameplayRoom", "BombSpawnPosition");
    engine::RequireReference(room->CameraAnimator, "GameplayRoom", "CameraAnimator");
});

void GameplayRoom::OnCreated() {
    EnvironmentEvents::OnLightsOn.Add(this, [this](bool) { OnLightsChange(true); });
    EnvironmentEvents::OnLightsOff.Add(this, [this](bool) { OnLightsChange(false); });
    SpawnObjects();
    UpdateQualityLevel();
}

void GameplayRoom::SpawnObjects() {
    MainMenu = &SpawnHoldable(DossierMenuTemplate->Owner(), *DossierSpawn).NeedComponent<game::MainMenu>();
    MainMenu->PageToShowOnPickup = MenuPageEnum::GameplayMenu;
}

void GameplayRoom::OnLightsChange(bool on) {
    areLightsOn = on;
    for (const auto& child : NeedComponent<Selectable>().Children)
        if (child) DimHighlightOf(*child);
}

void GameplayRoom::DimHighlightOf(const Selectable& child) const {
    if (child.Highlight) child.Highlight->Opacity = areLightsOn ? 1 : HIGHLIGHT_IN_THE_DARK;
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
    object.NeedComponent<FloatingHoldable>().HoldableTarget = spawnPoint.HoldableTarget;
    AddToGrid(object, spawnPoint);
    return object;
}

int GameplayRoom::AddToGrid(const engine::GameObject& holdable, const HoldableSpawnPoint& spawnPoint) {
    Selectable& root = NeedComponent<Selectable>();
    Selectable& child = holdable.NeedComponent<Selectable>();
    const int cell = GetFreeCell(holdable, spawnPoint);
    root.Children[cell] = &child;
    child.Parent = &root;
    DimHighlightOf(child);
    root.Init();
    return cell;
}

void GameplayRoom::AddToGridInUse(const engine::GameObject& holdable, const HoldableSpawnPoint& spawnPoint) {
    AddToGrid(holdable, spawnPoint);
    Selectable& root = NeedComponent<Selectable>();
    if (QvInputManager::Instance->SelectableManager->GetCurrentParent() == &root) root.ActivateChildSelectableAreas();
}

}  // namespace game
