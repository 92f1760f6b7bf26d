#pragma once

#include <optional>

#include "devtools/recorder/DemoPlaybackController.h"
#include "devtools/recorder/DemoRecorder.h"

namespace game {

/// Starts a project's round, and records the paths of its targets through it or plays them back. A recording is saved
/// when the scene is left. The scene needs an `AfterStartUp`.
class DemoRecorderManager : public engine::Component {
public:
    enum class DemoStateEnum { None, Recording, Playback };
    BOOST_DESCRIBE_NESTED_ENUM(DemoStateEnum, None, Recording, Playback)

    engine::OptionalPtr<engine::GameObject> SceneManagerTemplate;  ///< without one there is no round
    std::optional<game::DemoProject> DemoProject;
    DemoStateEnum InitialState = DemoStateEnum::None;
    game::SmoothingSettings SmoothingSettings;

    /// Counts the physics steps of a playback, up to its last.
    int CurrentTick() const { return currentTick; }
    void SetSmoothing(const game::SmoothingSettings& settings);
    void ToggleSmoothing();
    /// Ends the recording.
    void SaveRecording();
    /// Has the automated defuser wear the simulated headset and solve the bomb, so that there is something to record.
    engine::Task SolveBomb();

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnPhysicsStep() override;
    void OnDestroyed() override;

    void EnterState(DemoStateEnum newState);
    static void RemoveAllRecorders();
    /// Looks for the targets that have not turned up yet.
    void UpdateTrackedObjects();
    void StartRecorder(const game::DemoProject::Target& target, engine::GameObject& object);
    void StartPlaybackController(const game::DemoProject::Target& target, engine::GameObject& object);
    std::string GetTargetName(const game::DemoProject::Target& target) const;
    static void MirrorHeadsetOnMonitor();

    DemoStateEnum state = DemoStateEnum::None;
    int currentTick = 0;
    int numTicks = 0;
    std::vector<game::DemoProject::Target> missingTargets;
    std::vector<engine::Ptr<DemoRecorder>> recorders;
    std::vector<engine::Ptr<DemoPlaybackController>> controllers;

    BOOST_DESCRIBE_CLASS(DemoRecorderManager, (engine::Component),
                         (SceneManagerTemplate, DemoProject, InitialState, SmoothingSettings, ToggleSmoothing,
                          SaveRecording, SolveBomb),
                         (), ())
};

}  // namespace game
