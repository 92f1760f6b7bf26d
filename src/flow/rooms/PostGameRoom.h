#pragma once

#include "flow/rooms/Room.h"
#include "menus/results/ResultPage.h"

namespace game {

class BombBinder;
class HoldableTarget;

/// The cellar as the round has left it. The binder rises from the table and opens at the result.
class PostGameRoom : public Room {
public:
    /// The light configuration after an explosion; otherwise it is the default one.
    static constexpr const char* LIGHTS_EXPLODED_NAME = "Exploded";

    engine::Ptr<game::BombBinder> BombBinderTemplate;
    engine::Ptr<HoldableTarget> BombBinderHoldableTarget;  ///< under touch controls; otherwise the player's default one
    engine::Ptr<engine::GameObject> BombBinderSpawnPosition;
    engine::Ptr<engine::GameObject> BombBinderDropPosition;
    // Seconds.
    float BombBinderOpenDelay = 0;
    float BombBinderCloseDelay = 0;
    float BombBinderPickupDuration = 1;
    float BombBinderDropDuration = 0.5f;
    engine::Ptr<engine::GameObject> FloorLight;  ///< switched on with the room

    engine::Ptr<game::BombBinder> BombBinder;

    /// Shows the current record, and calls back with the player's choice.
    void ShowResult(ResultPage::OnDismissEvent onDismiss);

private:
    void OnCreated() override;

    void ShowPageOf(const GameRecord& record, ResultPage::OnDismissEvent onDismiss) const;
    void HandBinderToPlayer();
    /// In the left one of two tracked hands, or else on the table.
    engine::Task KeepBinderWithinReach();
    void TakeBinderFromPlayer();
    void PutBinderDown();
    /// A flat screen's camera follows the binder up and down.
    void SetReading(bool isReading) const;

    engine::TaskHandle bombBinderOpeningRoutine;
    engine::TaskHandle keepingWithinReach;

    BOOST_DESCRIBE_CLASS(PostGameRoom, (Room),
                         (BombBinderTemplate, BombBinderHoldableTarget, BombBinderSpawnPosition, BombBinderDropPosition,
                          BombBinderOpenDelay, BombBinderCloseDelay, BombBinderPickupDuration, BombBinderDropDuration,
                          FloorLight),
                         (), ())
};

}  // namespace game
