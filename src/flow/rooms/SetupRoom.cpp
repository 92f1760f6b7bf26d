#include "flow/rooms/SetupRoom.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "devtools/Cheats.h"
#include "engine/Engine.h"
#include "engine/scene/PrototypeCheck.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/props/Chair.h"
#include "flow/props/ElevatorSwitch.h"
#include "flow/states/SetupState.h"
#include "input/PlayerController.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "manual/web/ManualHoldable.h"
#include "menus/dossier/MainMenu.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "menus/tournaments/TournamentDetailPage.h"
#include "menus/tournaments/TournamentWhiteboard.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

constexpr int TABLE_COLUMNS = 5;
constexpr int TABLE_CELLS = 20;
constexpr int ROW_OF_THE_GAME = 1;  // what mods bring lies behind it

int CellOnTable(const HoldableSpawnPoint& point) {
    return point.SelectableIndexX + point.SelectableIndexY * TABLE_COLUMNS;
}

}  // namespace

ENGINE_REGISTER(SetupSpawnPoints);
ENGINE_REGISTER(SetupRoom);

const bool CHECKS_SETUP_ROOM = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    const auto* room = object.GetComponent<SetupRoom>();
    if (!room) return;
    engine::RequireReference(room->CameraAnimator, "SetupRoom", "CameraAnimator");
    if (room->ManualBombsMenu)
        engine::RequireReference(room->ManualFreeplayBombsMenu, "SetupRoom", "ManualFreeplayBombsMenu");
    if (room->TournamentWhiteboardTemplate || room->TournamentWhiteboardSpawn) {
        engine::RequireReference(room->TournamentWhiteboardTemplate, "SetupRoom", "TournamentWhiteboardTemplate");
        engine::RequireReference(room->TournamentWhiteboardSpawn, "SetupRoom", "TournamentWhiteboardSpawn");
    }
});

void SetupRoom::OnCreated() {
    const SetupSpawnPoints& points = CurrentSetupSpawnPoints();
    FreeplayDevice = Spawn(FreeplayDeviceTemplate, *points.FreePlay);
    BombBinder = Spawn(BombBinderTemplate, *points.Bombs);
    BombBinder->MissionTableOfContentsPageManager->Init(/*force=*/false);
    if (ModManagerHoldableTemplate) SpawnHoldable(*ModManagerHoldableTemplate, *points.Mods);
    MainMenu = Spawn(DossierMenuTemplate, *points.Menu);
    MainMenu->PageToShowOnPickup = MainMenu->FirstSetupPage();
    const bool hasManual = AbstractPlatformUtil::Instance().IsInGameManualSupported() ||
                           Cheats::Instance().IsCheatEnabled(Cheats::CheatEnum::AllowInGameManual);
    if (hasManual && points.Manual) ManualHoldable = Spawn(ManualHoldableTemplate, *points.Manual);
    if (TournamentWhiteboardTemplate && TournamentWhiteboardSpawn) SpawnWhiteboard();

    const PlayerController* player = PlayerController::Current();
    if (Chair && player) Chair->TransformToFollow = &player->GetActiveCenterTransform();
    UpdateQualityLevel();
}

void SetupRoom::SpawnWhiteboard() {
    TournamentWhiteboard = &engine::Instantiate(*TournamentWhiteboardTemplate, TournamentWhiteboardSpawn->Position(),
                                                TournamentWhiteboardSpawn->Rotation(), &Owner());
    TournamentWhiteboard->TournamentDetailPage->StartButton->Parent = &NeedComponent<Selectable>();
    TournamentWhiteboard->UpdateState();
}

SetupSpawnPoints& SetupRoom::CurrentSetupSpawnPoints() const {
    // A mod's room has only the legacy points.
    if (AbstractPlatformUtil::Instance().UseLegacySeupSpawnPoints() || !ManualBombsMenu) return *LegacySpawnPoints;
    return SetupState::ShouldAllowFreeplayDevice() ? *ManualFreeplayBombsMenu : *ManualBombsMenu;
}

engine::GameObject& SetupRoom::SpawnHoldable(const engine::GameObject& holdableTemplate,
                                             const HoldableSpawnPoint& spawnPoint) {
    const engine::GameObject& place = spawnPoint.Owner();
    engine::GameObject& object = engine::Instantiate(holdableTemplate, place.Position(), place.Rotation(), &Owner());
    auto& holdable = object.NeedComponent<FloatingHoldable>();
    holdable.HoldableTarget = spawnPoint.HoldableTarget;
    object.NeedComponent<Selectable>().Parent = &NeedComponent<Selectable>();
    spawned.push_back({&holdable, &spawnPoint});
    return object;
}

FloatingHoldable* SetupRoom::HoldableAt(const HoldableSpawnPoint* spawnPoint) const {
    for (const auto& [holdable, point] : spawned)
        if (point.Get() == spawnPoint) return holdable;
    return nullptr;
}

void SetupRoom::CentreRow() {
    if (!CentresRow) return;
    std::vector<Spawned> row;
    for (const Spawned& thing : spawned)
        if (thing.Holdable->Owner().IsActiveSelf() && thing.Point->SelectableIndexY == ROW_OF_THE_GAME)
            row.push_back(thing);
    if (row.size() < 2) return;  // beside a tournament's plunger, which keeps the middle

    const auto across = [](const Spawned& thing) { return thing.Point->Owner().LocalPosition().x; };
    const auto [first, last] = std::ranges::minmax_element(row, {}, across);
    const engine::Vec3 shift((across(*first) + across(*last)) / -2, 0, 0);
    for (const auto& [holdable, point] : row) {
        point->Owner().SetLocalPosition(point->Owner().LocalPosition() + shift);
        holdable->Owner().SetPosition(point->Owner().Position());
        holdable->Initialize();
    }
}

void SetupRoom::LayOutGrid() {
    Selectable& root = NeedComponent<Selectable>();
    root.ChildRowLength = TABLE_COLUMNS;
    root.Children.resize(TABLE_CELLS);
    for (const auto& [holdable, point] : spawned)
        if (holdable->Owner().IsActiveSelf())
            root.Children[GetFreeCell(holdable->Owner(), *point)] = &holdable->NeedComponent<Selectable>();
    root.DefaultSelectableIndex = CellOnTable(*CurrentSetupSpawnPoints().Bombs);
    root.Init();
}

void SetupRoom::SetInitialState() {
    Room::SetInitialState();
    ResetRoom();
    if (auto* lighting = GetComponent<LightmapRoom>()) lighting->SetConfig(LIGHTS_NORMAL_NAME, /*isOverride=*/false);
}

}  // namespace game
