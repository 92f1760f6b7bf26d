#pragma once

#include "flow/props/CeilingLight.h"
#include "flow/rooms/Room.h"

namespace game {

class PausePanel;

/// A room in which a round is played.
class GameplayRoom : public Room {
public:
    engine::Ptr<game::CeilingLight> CeilingLight;        ///< may be empty
    engine::Ptr<engine::GameObject> PausePanelTemplate;  ///< its menu; may be empty
    /// The place and the cell that are kept free for a menu on the table.
    engine::Ptr<HoldableSpawnPoint> DossierSpawn;
    /// A case that the generator uses in this room instead of its own.
    engine::Ptr<engine::GameObject> BombTemplateOverride;
    /// Places for what the mods bring, used in order.
    std::vector<engine::Ptr<HoldableSpawnPoint>> HoldableSpawnPoints;

    virtual void StartRound() {}
    void ActivateCeilingLights() override;
    void CutTheLights();
    void ShowMenu() override;
    /// Creates a holdable at the spawn point, with the point's target, and adds it to the grid.
    engine::GameObject& SpawnHoldable(const engine::GameObject& holdableTemplate, const HoldableSpawnPoint& spawnPoint);
    /// Makes an object's `Selectable` a child of the room's, in the cell of the spawn point. Answers that cell.
    int AddToGrid(const engine::GameObject& holdable, const HoldableSpawnPoint& spawnPoint);

protected:
    void OnCreated() override;

    virtual void SpawnObjects();
    bool HasMenu() const override;
    /// Begins the pacing actions anew with the two of the lights.
    void PopulateLightActions(std::function<void()> turnOnEmergencyLights);

private:
    engine::Ptr<PausePanel> pausePanel;

    BOOST_DESCRIBE_CLASS(GameplayRoom, (Room),
                         (CeilingLight, PausePanelTemplate, DossierSpawn, BombTemplateOverride, HoldableSpawnPoints),
                         (), ())
};

}  // namespace game
