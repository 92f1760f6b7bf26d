#pragma once

#include "core/interaction/HoldableSpawnPoint.h"
#include "engine/scene/Component.h"
#include "flow/lighting/ShadowInfo.h"
#include "flow/pacing/PacingAction.h"

namespace game {

class MainMenu;

/// The place in which the player stands during one game state. It sits on the root of a room's template, beside the
/// `Selectable` that is the root of the room's tree. Its state creates it and keeps it inactive until it is entered.
class Room : public engine::Component {
public:
    engine::OptionalPtr<HoldableSpawnPoint> BombSpawnPosition;
    engine::Ptr<engine::GameObject> PlayerSpawnPosition;
    engine::OptionalPtrs<engine::GameObject> StaticBatchRootObjects;
    engine::OptionalPtr<game::ShadowInfo> ShadowInfo;
    engine::OptionalPtr<engine::GameObject> CameraAnimator;  ///< what the flat-screen camera follows
    engine::OptionalPtr<engine::GameObject> MotionControlStaticCollidersTemplate;

    /// The dossier, in a room that has one.
    engine::Ptr<game::MainMenu> MainMenu;
    /// Filled in the room's first frame.
    std::vector<PacingAction> PacingActions;
    engine::Event<void()> OnRoomReset;

    /// Creates the room of a state, below the state's object and hidden.
    static engine::GameObject& CreateHidden(const engine::GameObject& roomTemplate, engine::GameObject& state);

    virtual void CombineStaticBatches();
    virtual void SetInitialState();
    virtual void ActivateCeilingLights() {}
    virtual void OnRoundEnd() {}
    /// Picks up the dossier. When that is held already, or the room has none, it steps back.
    virtual void ShowMenu();
    /// Puts every holdable back in its place.
    virtual void ResetRoom();

protected:
    void OnStarted() override { PopulatePacingActions(); }
    void OnStep() override;

    /// The spawn point's cell in the room's grid. When that is taken, it is the next free one among those by which a
    /// stick finds the thing on the side where it lies; a full grid grows by a row.
    int GetFreeCell(const engine::GameObject& thing, const HoldableSpawnPoint& spawnPoint);

    virtual void PopulatePacingActions() {}
    virtual void SetupMotionControlState();
    virtual void UpdateQualityLevel();

    BOOST_DESCRIBE_CLASS(Room, (engine::Component),
                         (BombSpawnPosition, PlayerSpawnPosition, StaticBatchRootObjects, ShadowInfo, CameraAnimator,
                          MotionControlStaticCollidersTemplate),
                         (), ())
};

}  // namespace game
