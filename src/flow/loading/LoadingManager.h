#pragma once

#include "engine/input/InputDevice.h"
#include "engine/scene/Component.h"
#include "input/ControlType.h"

namespace game {

class FollowCamera;
class TitleScreen;

/// Runs the title scene. It brings up the rest of what lives for the whole run, reads the next scene in the background,
/// and waits for the player's first press, which chooses the controls.
class LoadingManager : public engine::Component {
public:
    /// From the title's creation until a player engages.
    static inline bool IsAwaitingUserAtEngagementScreen = false;

    std::string SceneToLoad = "mainScene";
    float FadeInTime = 1;        ///< of the music, and in some headsets of the picture
    float MinTotalLoadTime = 5;  ///< until the prompt
    float QuickFadeOutTime = 0.5f;
    std::vector<engine::Ptr<engine::GameObject>> OneTimeLoadTemplates;
    engine::Ptr<game::TitleScreen> TitleScreen;
    engine::Ptr<FollowCamera> TitleFollowCamera;  ///< carries the logo

    /// Reads the player's settings and progression, and turns to their language.
    static engine::Task DoLoadPlayerSettingsAndProgression();
    /// With the second screen's manager, where there is one. Only the first call of a run makes anything.
    static void CreateOneTimeObjects(const std::vector<engine::Ptr<engine::GameObject>>& templates);

    bool IsListeningForContinue() const { return listenForContinue; }
    // For the controls of headsets, which have buttons of their own.
    void HandleContinueTap();
    void HandleContinueThreeDOF();
    void HandleContinueMotionControls();

private:
    void OnCreated() override;
    void OnStep() override;

    void ConfigureObjectVisibility();
    void InitializeGame();
    engine::Task LoadScene();
    void PlayTitleMusic() const;
    engine::Task ShowContinueButton();
    void StartListeningForContinue();

    // These answer whether they have used up the frame's input.
    bool CheckSkip();
    bool CheckAssignedGamepad();
    bool CheckAnyGamepad();

    void CheckPointer();

    void Engage(ControlType type, const engine::SharedDevice& device = nullptr);
    void RequestSignIn();
    void OnVRModeChanged(bool vrEnabled);
    void LoadMainScene();
    engine::Task LoadAndInitialize();

    static inline bool hasDoneFirstLoad = false;

    bool listenForContinue = false;
    bool isSigningIn = false;
    bool hasTriedToSkip = false;

    BOOST_DESCRIBE_CLASS(LoadingManager, (engine::Component),
                         (SceneToLoad, FadeInTime, MinTotalLoadTime, QuickFadeOutTime, OneTimeLoadTemplates,
                          TitleScreen, TitleFollowCamera),
                         (), ())
};

}  // namespace game
