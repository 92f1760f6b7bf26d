#include "manual/secondscreen/SecondScreenManager.h"

#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "input/AbstractVRDevice.h"
#include "manual/secondscreen/MirroredDisplayOverlay.h"
#include "manual/secondscreen/SecondScreenControls.h"
#include "manual/secondscreen/SecondScreenInteractiveManual.h"
#include "manual/viewer/InteractiveManual.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Util.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

using Mode = SecondScreenModeEnum;

const engine::Logger secondScreenLog("SecondScreenManager");

}  // namespace

ENGINE_REGISTER(SecondScreenManager);

void SecondScreenManager::OnCreated() {
    if (Instance) throw std::logic_error("Tried to instantiate a duplicate SecondScreenManager!");
    Instance = this;
    engine::World::KeepAcrossScenes(Owner());
}

void SecondScreenManager::OnStarted() {
    if (!AbstractPlatformUtil::Instance().IsVRMode()) {
        secondScreenLog.Debug("VRMode=false, disabling.");
        return SwitchMode(Mode::Disabled);
    }
    const Mode mode = PlayerSettingsManager::Instance().PlayerSettings().SecondScreenMode;
    secondScreenLog.Debug("VRMode=true, switching to {0}", engine::NameOf(mode));
    SwitchMode(mode);
}

void SecondScreenManager::SwitchMode(Mode mode) {
    if (mode != Mode::Disabled && mode == currentMode) return;
    secondScreenLog.Info("SecondScreen mode changed from {0} to {1}", engine::NameOf(currentMode),
                         engine::NameOf(mode));
    currentMode = mode;
    MirroredDisplayOverlay->Owner().SetActive(mode == Mode::MirroredVR);
    StaticLogo->SetActive(mode == Mode::StaticLogo);
    InteractiveManualSecondScreen->Owner().SetActive(mode == Mode::InteractiveManual);
    if (mode == Mode::Disabled) return Owner().SetActive(false);

    const bool shouldMirror = mode == Mode::MirroredVR;
    SecondScreenOrthoCamera->SetEnabled(!shouldMirror);
    if (shouldMirror != AbstractVRDevice::Instance().IsMirrorDisplay()) StartTask(Util::FixMirroringBug());
}

void SecondScreenManager::OnRestartDemo() {
    InteractiveManualSecondScreen->Restart();
    SelectableManager->ClearSelection();
}

}  // namespace game
