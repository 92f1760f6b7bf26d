#pragma once

#include "engine/scene/Component.h"

namespace game {

class BackUI;
class ObjectPool;
class SetupRoom;

/// Where the game is between rounds, and from where they are started. It owns the setup room, and shows on its table
/// what the player has earned and the occasion allows.
class SetupState : public engine::Component {
public:
    /// Where the binder's table of contents was left; it opens there again, also in the next scene.
    static inline int LastBombBinderTOCIndex = 0;
    static inline int LastBombBinderTOCPage = 0;

    engine::Ptr<ObjectPool> RoomTemplatePool;
    float FadeInTime = 1.5f;
    float FadeOutTime = 2;
    float FadeQuickTime = 0.5f;
    engine::Ptr<engine::GameObject> DemoInstructionsTemplate;  ///< may be empty
    engine::Ptr<BackUI> BackUITemplate;

    engine::Ptr<SetupRoom> Room;

    static bool ShouldAllowFreeplayDevice();

    bool IsEntered() const { return isEntered; }
    /// Whether a round can be started now.
    bool IsReady() const { return isReady; }

    void EnterState();
    void OnFadeInComplete();
    void PrepareForExitState();
    void ExitState();

private:
    void OnCreated() override;

    void ConfigureForNormalPlay();
    void ConfigureForTournamentPlay();
    void SpawnModHoldables();
    void CreateDemoInstructions();
    void ShowDemoInstructions(bool shown);
    void CreateBackButton();

    engine::Ptr<engine::GameObject> demoInstructions;
    engine::Ptr<BackUI> backUI;
    bool isEntered = false;
    bool isReady = false;

    BOOST_DESCRIBE_CLASS(SetupState, (engine::Component),
                         (RoomTemplatePool, FadeInTime, FadeOutTime, FadeQuickTime, DemoInstructionsTemplate,
                          BackUITemplate),
                         (), ())
};

}  // namespace game
