#pragma once

#include "engine/scene/Component.h"

namespace game {

class Room;

/// The game state in which the player reviews mods, in the training hall. It is left by loading them.
class ModManagerState : public engine::Component {
public:
    engine::Ptr<engine::GameObject> RoomTemplate;
    float FadeInTime = 0.5f;
    /// Seconds for which the loading screen stays at least, when it asks for a restart.
    float MinDisableWarningTime = 5;

    game::Room* Room() const { return room.Get(); }

    void EnterState();
    void EnterTransitionComplete();
    /// Loads the mods, tells of faulty ones and of manual pages if that is due, and goes on to the setup room.
    void ExitToSetupState();
    static void ReturnToSetupState();
    static bool ShouldShowManualInstructions();

private:
    void OnCreated() override;
    engine::Task LoadModsAndLeave();
    static engine::Task TellOfFaultyMods();

    static inline bool isFirstLoad = true;

    engine::Ptr<game::Room> room;

    BOOST_DESCRIBE_CLASS(ModManagerState, (engine::Component), (RoomTemplate, FadeInTime, MinDisableWarningTime), (),
                         ())
};

}  // namespace game
