#pragma once

#include "engine/scene/Component.h"

namespace game {

class BackUI;
class InGameManual;
class ObjectPool;
class SetupRoom;
class WebManual;

/// Where the game is between rounds, and from where they are started. It owns the setup room, and shows on its table
/// what the player has earned and the occasion allows.
class SetupState : public engine::Component {
public:
    /// The place in the binder's table of contents from which the player last started something. It opens there in the
    /// next scene.
    static inline int LastBombBinderTOCIndex = 0;
    static inline int LastBombBinderTOCPage = 0;

    engine::Ptr<ObjectPool> RoomTemplatePool;
    float FadeInTime = 1.5f;
    float FadeOutTime = 2;
    float FadeQuickTime = 0.5f;
    engine::OptionalPtr<engine::GameObject> DemoInstructionsTemplate;
    engine::Ptr<BackUI> BackUITemplate;
    engine::Ptr<game::InGameManual> InGameManualTemplate;
    engine::Ptr<game::WebManual> WebManualTemplate;

    engine::Ptr<SetupRoom> Room;
    engine::Ptr<game::InGameManual> InGameManual;  ///< from its first opening on
    engine::Ptr<game::WebManual> WebManual;        ///< on a phone, while the state is entered

    static bool ShouldAllowFreeplayDevice();

    bool IsEntered() const { return isEntered; }
    /// Whether a round can be started now.
    bool IsReady() const { return isReady; }

    void EnterState();
    void OnFadeInComplete();
    void PrepareForExitState();
    void ExitState();

    // Into the page viewer or the web manual, whichever the platform has, and out again. Refused during a fade.
    bool EnterInGameManual() { return SwitchInGameManual(true); }
    bool ExitInGameManual() { return SwitchInGameManual(false); }

private:
    void OnCreated() override;

    void ConfigureForNormalPlay();
    void ConfigureForTournamentPlay();
    void SpawnModHoldables();
    void CreateDemoInstructions();
    void ShowDemoInstructions(bool shown);
    void CreateBackButton();
    void CreateWebManual();
    bool SwitchInGameManual(bool open);
    void FadeToPageViewer(bool open);
    void ShowPageViewer(bool open);
    void ShowWebManual(bool open);
    /// For when the state is left with the manual open.
    void DropInGameManual();

    engine::Ptr<engine::GameObject> demoInstructions;
    engine::Ptr<BackUI> backUI;
    bool isEntered = false;
    bool isReady = false;

    BOOST_DESCRIBE_CLASS(SetupState, (engine::Component),
                         (RoomTemplatePool, FadeInTime, FadeOutTime, FadeQuickTime, DemoInstructionsTemplate,
                          BackUITemplate, InGameManualTemplate, WebManualTemplate),
                         (), ())
};

}  // namespace game
