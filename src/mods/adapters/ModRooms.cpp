#include "mods/adapters/ModRooms.h"

#include "core/EnvironmentEvents.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/props/Chair.h"
#include "flow/props/ElevatorSwitch.h"
#include "flow/states/GameplayState.h"
#include "flow/states/SetupState.h"
#include "input/QvInputManager.h"
#include "manual/binder/BombBinder.h"
#include "manual/web/ManualHoldable.h"
#include "menus/dossier/MainMenu.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "menus/tournaments/TournamentWhiteboard.h"
#include "mods/adapters/ModBomb.h"
#include "mods/adapters/Proxy.h"
#include "mods/api/JxBomb.h"
#include "mods/api/JxRoom.h"
#include "mods/loading/ModDefaultTemplates.h"
#include "mods/loading/ModManager.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::Vec3;

const engine::Logger modRoomLog("ModManager");

constexpr int MOD_ROOM_COLUMNS = 5;
constexpr int MOD_ROOM_ROWS = 4;
constexpr float SEATED_EYE_HEIGHT = 1.265f;

/// The player's eye while something is held, and that thing's cell. Mods build their rooms round these numbers.
struct Seat {
    Vec3 Position, Rotation;
    int AnimationIndex, X, Y;
};
constexpr Seat BINDER_SEAT{{0.30528f, 1.255f, -1.22f}, {13.5f, 0, 0}, 2, 2, 2};
constexpr Seat MENU_SEAT{{0.305f, 1.265f, -1.22f}, {13.5f, 39.6f, 0}, 3, 4, 2};
constexpr Seat FREEPLAY_SEAT{{0.305f, 1.265f, -1.226f}, {13.6f, 315, 0}, 1, 0, 2};
constexpr Seat CATALOGUE_SEAT{{0.305f, 1.255f, -1.226677f}, {13.5f, 24.294f, 0}, 4, 3, 2};
constexpr Seat BOMB_SEAT{{0.102f, 1.25f, -1.05f}, {13.5f, 0, 0}, 2, 2, 2};
constexpr Seat DOSSIER_SEAT{BOMB_SEAT.Position, {13.5f, 56, 0}, 3, 4, 2};
constexpr Seat CLOCK_SEAT{BOMB_SEAT.Position, {13.5f, 320, 0}, 1, 0, 2};

HoldableSpawnPoint* SpawnPointOn(engine::GameObject& place, const Seat& seat) {
    return &HoldableSpawnPoint::CreateHoldableSpawnPoint(place, seat.Position, engine::Euler(seat.Rotation),
                                                         seat.AnimationIndex, seat.X, seat.Y);
}

std::vector<engine::Ptr<HoldableSpawnPoint>> SpawnPointsForHoldables(const JxRoom& room, Seat seat) {
    std::vector<engine::Ptr<HoldableSpawnPoint>> points;
    for (const JxHoldableSpawnPoint* point : room.HoldableSpawnPoints) {
        if (!point) continue;
        seat.X = point->SelectableIndexX;
        seat.Y = point->SelectableIndexY;
        if (seat.X >= 0 && seat.X < MOD_ROOM_COLUMNS && seat.Y >= 0 && seat.Y < MOD_ROOM_ROWS)
            points.emplace_back(SpawnPointOn(point->Owner(), seat));
        else
            modRoomLog.Warn("The cell of {0} lies outside its room's grid. Leaving it out.", point->Owner().Path());
    }
    return points;
}

/// Wherever the author has left the room, its seats are measured from the origin.
void PrepareRoot(engine::GameObject& room) {
    room.SetLocalPosition(Vec3(0));
    room.SetLocalRotation(engine::NO_ROTATION);
    room.SetLocalScale(Vec3(1));
    auto& grid = room.GetOrAddComponent<Selectable>();
    grid.Children.resize(MOD_ROOM_COLUMNS * MOD_ROOM_ROWS);
    grid.ChildRowLength = MOD_ROOM_COLUMNS;
}

engine::GameObject* CameraOf(const JxRoom& room, const std::string& usual) {
    return room.CameraAnimator ? room.CameraAnimator.Get()
                               : &engine::Cloner::CloneAsleep(engine::Templates::Get(usual), &room.Owner());
}

/// A template may serve both states, and one that lies in another template is scenery.
template <class State>
bool IsRoomOf(const Room& room) {
    const engine::GameObject* above = room.Owner().Parent();
    return above && above->GetComponent<State>();
}

/// Without hands, things are held before the seat's eye. So there the player sits, wherever the author's mark is.
void SeatPlayer(Room& room, const Seat& seat) {
    if (QvInputManager::IsMotionControlMode()) return;
    engine::GameObject& place = engine::GameObject::Create("Player", &room.Owner());
    place.SetPosition({seat.Position.x, 0, seat.Position.z});
    room.PlayerSpawnPosition = &place;
}

void ApplyQualityOf(const JxRoom& room) {
    if (room.UseModQualitySettings)
        AbstractPlatformUtil::Instance().SetQualityLevel(
            static_cast<engine::QualityLevel>(ModManager::MOD_QUALITY_INDEX));
    else
        engine::Quality::Level = AbstractPlatformUtil::Instance().OriginalQualityLevel;
}

}  // namespace

ENGINE_REGISTER(ModSetupRoom);
ENGINE_REGISTER(ModGameplayRoom);
ENGINE_REGISTER(ModCeilingLight);

void ModSetupRoom::OnCreated() {
    if (!IsRoomOf<SetupState>(*this)) return;
    SeatPlayer(*this, BINDER_SEAT);
    SetupRoom::OnCreated();
}

void ModSetupRoom::CopySettingsFromProxy() {
    if (LegacySpawnPoints) return;
    const auto& proxy = ProxyOf<JxSetupRoom>(*this);
    PrepareRoot(Owner());
    auto& points = engine::GameObject::Create("LegacySpawnPoints", &Owner()).AddComponent<SetupSpawnPoints>();
    LegacySpawnPoints = &points;
    points.Bombs = SpawnPointOn(*proxy.BombBinderSpawn, BINDER_SEAT);
    points.Menu = SpawnPointOn(*proxy.DossierSpawn, MENU_SEAT);
    points.FreePlay = SpawnPointOn(*proxy.FreeplayDeviceSpawn, FREEPLAY_SEAT);
    points.Mods = SpawnPointOn(*proxy.ModManagerHoldableSpawn, CATALOGUE_SEAT);
    points.AdditionalSpawnPoints = SpawnPointsForHoldables(proxy, BINDER_SEAT);
    PlayerSpawnPosition = proxy.PlayerSpawnPosition;
    CameraAnimator = CameraOf(proxy, "mods/SetupEye");

    const ModDefaultTemplates& defaults = *ModManager::Instance->ModDefaultTemplates;
    FreeplayDeviceTemplate = defaults.FreeplayDeviceTemplate;
    BombBinderTemplate = defaults.BombBinderTemplate;
    DossierMenuTemplate = defaults.DossierTemplate;
    ModManagerHoldableTemplate = defaults.ModManagerHoldableTemplate;
}

void ModSetupRoom::UpdateQualityLevel() {
    ApplyQualityOf(ProxyOf<JxSetupRoom>(*this));
}

void ModGameplayRoom::OnCreated() {
    if (!IsRoomOf<GameplayState>(*this)) return;
    SeatPlayer(*this, BOMB_SEAT);
    FacilityRoom::OnCreated();
}

engine::GameObject* ModGameplayRoom::CaseForRound() const {
    engine::GameObject* chosen = ProxyOf<JxGameplayRoom>(*this).BombTemplateOverride;
    if (chosen && chosen->GetComponent<JxBomb>()) chosen->GetOrAddComponent<ModBomb>();  // its bundle may be refused
    return chosen;
}

void ModGameplayRoom::CopySettingsFromProxy() {
    if (CeilingLight) return;
    const auto& proxy = ProxyOf<JxGameplayRoom>(*this);
    PrepareRoot(Owner());
    BombSpawnPosition = SpawnPointOn(*proxy.BombSpawnPosition, BOMB_SEAT);
    DossierSpawn = SpawnPointOn(*proxy.DossierSpawn, DOSSIER_SEAT);
    AlarmClockSpawn = SpawnPointOn(*proxy.AlarmClockSpawn, CLOCK_SEAT);
    AlarmClockSpawnNonVR = proxy.AlarmClockSpawn;
    HoldableSpawnPoints = SpawnPointsForHoldables(proxy, BOMB_SEAT);

    PlayerSpawnPosition = proxy.PlayerSpawnPosition;
    // One who has marked the player's eye means the floor below it.
    if (const Vec3 place = PlayerSpawnPosition->LocalPosition(); engine::Approximately(place.y, SEATED_EYE_HEIGHT))
        PlayerSpawnPosition->SetLocalPosition({place.x, 0, place.z});

    const ModDefaultTemplates& defaults = *ModManager::Instance->ModDefaultTemplates;
    AlarmClockTemplate = defaults.AlarmClockTemplate;
    DossierMenuTemplate = defaults.DossierTemplate;
    CeilingLight = &Owner().AddComponent<ModCeilingLight>();
    CameraAnimator = CameraOf(proxy, "mods/GameplayEye");
}

void ModGameplayRoom::UpdateQualityLevel() {
    ApplyQualityOf(ProxyOf<JxGameplayRoom>(*this));
}

void ModCeilingLight::Switch(bool on) const {
    TellMod(*this, ProxyOf<JxGameplayRoom>(*this).OnLightChange, on);
    (on ? EnvironmentEvents::OnLightsOn : EnvironmentEvents::OnLightsOff)(/*initialState=*/false);
}

}  // namespace game
