#pragma once

#include "engine/scene/GameObject.h"
#include "flow/rooms/Room.h"
#include "flow/rooms/SetupSpawnPoints.h"

namespace game {

class BombBinder;
class Chair;
class ElevatorSwitch;
class FloatingHoldable;
class FreeplayDevice;
class ManualHoldable;
class TournamentWhiteboard;

/// The watch room, where the player is between rounds. It creates what lies on its table; the `SetupState` decides
/// which of that is shown.
class SetupRoom : public Room {
public:
    static constexpr const char* LIGHTS_NORMAL_NAME = "Normal";

    engine::Ptr<game::FreeplayDevice> FreeplayDeviceTemplate;
    engine::Ptr<game::MainMenu> DossierMenuTemplate;
    engine::Ptr<game::BombBinder> BombBinderTemplate;
    engine::OptionalPtr<engine::GameObject> ModManagerHoldableTemplate;
    engine::Ptr<SetupSpawnPoints> LegacySpawnPoints;        ///< where there is no manual on the table
    engine::OptionalPtr<SetupSpawnPoints> ManualBombsMenu;  ///< until freeplay is allowed
    engine::OptionalPtr<SetupSpawnPoints> ManualFreeplayBombsMenu;
    engine::OptionalPtr<game::Chair> Chair;
    engine::OptionalPtr<game::ElevatorSwitch> ElevatorSwitch;
    engine::OptionalPtr<game::TournamentWhiteboard> TournamentWhiteboardTemplate;
    engine::OptionalPtr<engine::GameObject> TournamentWhiteboardSpawn;
    engine::Ptr<game::ManualHoldable> ManualHoldableTemplate;
    bool CentresRow = false;  ///< off where something else lies among the game's own things, and in a mod's room

    engine::Ptr<game::ManualHoldable> ManualHoldable;  ///< none where the game shows no manual

    engine::Ptr<game::FreeplayDevice> FreeplayDevice;
    engine::Ptr<game::BombBinder> BombBinder;
    engine::Ptr<game::TournamentWhiteboard> TournamentWhiteboard;

    SetupSpawnPoints& CurrentSetupSpawnPoints() const;
    /// Creates a holdable at the spawn point, with the point's target. It is in no cell of the grid yet.
    engine::GameObject& SpawnHoldable(const engine::GameObject& holdableTemplate, const HoldableSpawnPoint& spawnPoint);
    /// What was created there, if anything.
    FloatingHoldable* HoldableAt(const HoldableSpawnPoint* spawnPoint) const;
    /// Moves what is shown of the game's own things to the middle of the table.
    void CentreRow();
    /// Widens the grid, and puts every holdable that is shown into the cell of its spawn point.
    void LayOutGrid();

    void SetInitialState() override;

protected:
    void OnCreated() override;

private:
    struct Spawned {
        engine::Ptr<FloatingHoldable> Holdable;
        engine::Ptr<const HoldableSpawnPoint> Point;
    };

    /// Nothing, where the room has no such template.
    template <class Holdable>
    Holdable* Spawn(const engine::Ptr<Holdable>& original, const HoldableSpawnPoint& spawnPoint) {
        return original ? &SpawnHoldable(original->Owner(), spawnPoint).template NeedComponent<Holdable>() : nullptr;
    }

    void SpawnWhiteboard();

    std::vector<Spawned> spawned;

    BOOST_DESCRIBE_CLASS(SetupRoom, (Room),
                         (FreeplayDeviceTemplate, BombBinderTemplate, ModManagerHoldableTemplate, LegacySpawnPoints,
                          ManualBombsMenu, ManualFreeplayBombsMenu, Chair, ElevatorSwitch, TournamentWhiteboardTemplate,
                          TournamentWhiteboardSpawn, DossierMenuTemplate, ManualHoldableTemplate, CentresRow),
                         (), ())
};

}  // namespace game
