/*
 * Runs a recording or a playback for as long as the scene lasts. Creation loads the project and
 * chooses its mission and seed, the start brings in the scene manager and enters the initial
 * state, and each physics step looks for targets not found yet and moves the shared tick on. A
 * target that turns up gets a recorder, or a playback controller if the project has a path of its
 * type, and controllers read the tick back through CurrentTick. Saving can come from a request,
 * from quitting or from destruction, and the first of them ends the recording.
 */
#include "devtools/recorder/DemoRecorderManager.h"

#include "devtools/defuser/DefuseBot.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "flow/states/GameplayState.h"
#include "input/AbstractVRDevice.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/files/FileUtilityHelper.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

using engine::GameObject;

const engine::Logger demoRecorderLog("DemoRecorderManager");

// Searches depth first and gives the first match, or null. An inactive object is passed over
// together with everything below it.
GameObject* FindActive(const std::vector<GameObject*>& objects, const std::string& path) {
    for (GameObject* object : objects) {
        if (!object->IsActiveSelf()) continue;
        // The added slashes make whole names match: "Rig/Head" fits "Scene/Rig/Head" but not
        // "Scene/BigRig/Head". The test on the name comes first and spares building the path of an
        // object that cannot match.
        if (path.ends_with(object->Name) && ("/" + object->Path()).ends_with("/" + path)) return object;
        if (GameObject* below = FindActive(object->Children(), path)) return below;
    }
    return nullptr;
}

}  // namespace

ENGINE_REGISTER(DemoRecorderManager);

void DemoRecorderManager::OnCreated() {
    if (!DemoProject) return engine::Console::Error("No DemoProject set! Use the DemoEditorWindow to create one.");
    DemoProject->Load();
    // The choice must follow Load, which may replace the mission and the seed, and it is made
    // before OnStarted brings in the scene manager.
    GameplayState::ChooseMission(DemoProject->Mission, DemoProject->Seed);
    engine::Application::OnQuitting.Add(this, &DemoRecorderManager::SaveRecording);
}

void DemoRecorderManager::OnStarted() {
    if (!DemoProject) return;
    if (SceneManagerTemplate) engine::Instantiate(*SceneManagerTemplate);
    AbstractVRDevice::Instance().RecenterGameCamera();
    RemoveAllRecorders();
    // Where files can only be read, a recording could not be saved, so it is not begun. Playback
    // goes ahead there.
    const bool canKeepIt = InitialState != DemoStateEnum::Recording || !FileUtilityHelper::OnlyReads;
    if (canKeepIt) EnterState(InitialState);
}

// The player's head outlives the scene.
void DemoRecorderManager::OnDestroyed() {
    // Saving comes before the recorders are destroyed, because it takes the ticks out of them.
    SaveRecording();
    for (DemoRecorder* recorder : recorders) engine::Destroy(recorder);
    for (DemoPlaybackController* controller : controllers) engine::Destroy(controller);
}

void DemoRecorderManager::RemoveAllRecorders() {
    demoRecorderLog.Info("Removing all existing DemoRecorder objects from scene...");
    for (DemoRecorder* recorder : engine::World::FindComponents<DemoRecorder>()) engine::Destroy(recorder);
}

void DemoRecorderManager::EnterState(DemoStateEnum newState) {
    demoRecorderLog.Info("Entering state {0}", engine::NameOf(newState));
    if (newState == DemoStateEnum::None) return;
    if (newState == DemoStateEnum::Recording && !DemoProject->Data.empty())
        throw std::runtime_error(
            "Project contains recorded data! Clear this before attempting to record new data. This is for your own "
            "good to prevent accidental overwriting of data.");
    state = newState;
    numTicks = DemoProject->GetNumTicks();
    // Playback has to run at the step of the recording: ticks taken every 0.01 seconds but played
    // every 0.02 would last twice as long. A project without ticks, as when recording, leaves the
    // device's own step alone.
    if (numTicks > 0) engine::Time::PhysicsStep = DemoProject->SecondsPerTick;
    missingTargets = DemoProject->Targets;
    UpdateTrackedObjects();
}

void DemoRecorderManager::OnPhysicsStep() {
    if (!DemoProject) return;
    UpdateTrackedObjects();
    // With 100 ticks the count goes from 0 to 99 and stays there.
    if (currentTick < numTicks - 1) ++currentTick;
    MirrorHeadsetOnMonitor();
}

void DemoRecorderManager::MirrorHeadsetOnMonitor() {
    constexpr SecondScreenModeEnum MIRRORED = SecondScreenModeEnum::MirroredVR;
    SecondScreenManager* monitor = SecondScreenManager::Instance;
    // This runs at each physics step, so a monitor that is switched to another mode is soon
    // switched back. The last test keeps the setting from being written again when the mode is
    // right.
    if (!AbstractPlatformUtil::Instance().IsVRMode() || !monitor || monitor->CurrentMode() == MIRRORED) return;
    PlayerSettingsManager::Instance().PlayerSettings().SecondScreenMode = MIRRORED;
    monitor->SwitchMode(MIRRORED);
}

void DemoRecorderManager::UpdateTrackedObjects() {
    // The exchange empties the member and loops over the old list, so that targets still missing
    // can be pushed back without changing the list being walked. A target that was found drops out
    // and is not started twice.
    for (const game::DemoProject::Target& target : std::exchange(missingTargets, {})) {
        GameObject* object = FindActive(engine::World::Roots(), GetTargetName(target));
        if (!object)
            missingTargets.push_back(target);
        else if (state == DemoStateEnum::Recording)
            StartRecorder(target, *object);
        else
            StartPlaybackController(target, *object);
    }
}

std::string DemoRecorderManager::GetTargetName(const game::DemoProject::Target& target) const {
    const bool isHead = target.DataType == DemoRecorderData::DataTypeEnum::HMD;
    const bool isFlat = !AbstractPlatformUtil::Instance().IsVRMode();
    // On a flat screen a recorded head moves the object named FixedCam, whatever name the project
    // gives. Recording uses the project's name in both modes.
    return state == DemoStateEnum::Playback && isHead && isFlat ? "FixedCam" : target.ObjectName;
}

void DemoRecorderManager::StartRecorder(const game::DemoProject::Target& target, GameObject& object) {
    // The pointer is kept so that SaveRecording can collect the ticks and OnDestroyed can remove
    // the component.
    DemoRecorder& recorder = *recorders.emplace_back(&object.GetOrAddComponent<DemoRecorder>());
    recorder.Data.DataType = target.DataType;
    recorder.StartRecording(currentTick);
    demoRecorderLog.Info("{0}", recorder.ToString());
}

void DemoRecorderManager::StartPlaybackController(const game::DemoProject::Target& target, GameObject& object) {
    const auto data = std::ranges::find(DemoProject->Data, target.DataType, &DemoRecorderData::DataType);
    // The target has already left the missing list, so this error is logged once and not at every
    // physics step.
    if (data == DemoProject->Data.end())
        return demoRecorderLog.Error(
            "Found object with name {0} but could not find RecorderData with matching DataType ({1})!",
            GetTargetName(target), engine::NameOf(target.DataType));

    // This has to be asked before GetOrAddComponent, after which there is a controller in either
    // case. One that was there before keeps its own smoothing.
    const bool isNew = !object.GetComponent<DemoPlaybackController>();
    DemoPlaybackController& controller = *controllers.emplace_back(&object.GetOrAddComponent<DemoPlaybackController>());
    if (isNew) controller.SmoothingSettings = SmoothingSettings;
    controller.Data = *data;
    controller.StartPlayback(*this);
    demoRecorderLog.Info("{0}", controller.ToString());
}

void DemoRecorderManager::SetSmoothing(const game::SmoothingSettings& settings) {
    SmoothingSettings = settings;
    for (auto* controller : engine::World::FindComponents<DemoPlaybackController>())
        controller->SmoothingSettings = settings;
}

void DemoRecorderManager::ToggleSmoothing() {
    SmoothingSettings.SmoothingEnabled = !SmoothingSettings.SmoothingEnabled;
    // Going through SetSmoothing reaches the controllers that exist already. Those added later
    // copy the member in StartPlaybackController.
    SetSmoothing(SmoothingSettings);
}

void DemoRecorderManager::SaveRecording() {
    if (state != DemoStateEnum::Recording) return;
    // Leaving the Recording state first makes a later call return at the test above, so the paths
    // are not added a second time.
    state = DemoStateEnum::None;
    // UpdateTrackedObjects plays back whatever it finds when the state is not Recording, so a
    // target left in this list could be given a playback controller after the save.
    missingTargets.clear();
    for (DemoRecorder* recorder : recorders) {
        if (!recorder) continue;
        recorder->Stop();
        DemoProject->Data.push_back(std::move(recorder->Data));
    }
    if (DemoProject->Data.empty()) return demoRecorderLog.Warn("No target was found, so nothing is saved.");
    // Stored with the paths so that EnterState can set the same step again for playback.
    DemoProject->SecondsPerTick = engine::Time::PhysicsStep;
    DemoProject->Save();
}

engine::Task DemoRecorderManager::SolveBomb() {
    // The defuser is put on the manager's own object, and one that is already there is used again.
    DefuseBot& defuser = Owner().GetOrAddComponent<DefuseBot>();
    defuser.PlayThrough(DefuseBot::AvailableSchemes().at(0));
    co_await defuser.SolveBomb();
}

}  // namespace game
