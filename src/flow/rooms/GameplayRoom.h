#pragma once

#include "flow/props/CeilingLight.h"
#include "flow/rooms/Room.h"

namespace game {

class Selectable;

/// A room in which a round is played.
class GameplayRoom : public Room {
public:
    engine::OptionalPtr<game::CeilingLight> CeilingLight;
    engine::Ptr<game::MainMenu> DossierMenuTemplate;
    engine::Ptr<HoldableSpawnPoint> DossierSpawn;
    /// A case that the generator uses in this room instead of its own.
    engine::OptionalPtr<engine::GameObject> BombTemplateOverride;
    /// Places for what the mods bring, used in order.
    engine::OptionalPtrs<HoldableSpawnPoint> HoldableSpawnPoints;

    /// A mod's code may choose another case until the whole room has been created, so a round asks only then.
    virtual engine::GameObject* CaseForRound() const { return BombTemplateOverride; }
    virtual void StartRound() {}
    /// Ends what the last minute's action began.
    virtual void TurnOffEmergencyLights() {}
    void ActivateCeilingLights() override;
    void CutTheLights();
    /// Creates a holdable at the spawn point, with the point's target, and adds it to the grid.
    engine::GameObject& SpawnHoldable(const engine::GameObject& holdableTemplate, const HoldableSpawnPoint& spawnPoint);
    /// Makes an object's `Selectable` a child of the room's, in the cell from `GetFreeCell`. Answers that cell.
    int AddToGrid(const engine::GameObject& holdable, const HoldableSpawnPoint& spawnPoint);
    /// The same for what comes while the player may be choosing.
    void AddToGridInUse(const engine::GameObject& holdable, const HoldableSpawnPoint& spawnPoint);

protected:
    void OnCreated() override;

    virtual void SpawnObjects();
    /// Begins the pacing actions anew with the two of the lights.
    void PopulateLightActions(std::function<void()> turnOnEmergencyLights);

private:
    /// In the dark, a bright outline round what lies on the table would outshine all else.
    void DimHighlightOf(const Selectable& child) const;
    void OnLightsChange(bool on);

    bool areLightsOn = true;

    BOOST_DESCRIBE_CLASS(GameplayRoom, (Room),
                         (CeilingLight, DossierMenuTemplate, DossierSpawn, BombTemplateOverride, HoldableSpawnPoints),
                         (), ())
};

}  // namespace game
