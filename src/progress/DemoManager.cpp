#include "progress/DemoManager.h"

#include "engine/log/Logger.h"
#include "platform/files/AbstractFileUtility.h"

namespace game {
namespace {

const engine::Logger demoLog("DemoManager");

}  // namespace

DemoManager& DemoManager::Instance() {
    static DemoManager instance;
    return instance;
}

void DemoManager::Initialize() {
    if (initialized) demoLog.Debug("Already initialized, but loading DemoSettings again as the user may have changed.");
    LoadSettings([this] {
        ConfigureDemoSettings();
        initialized = true;
        demoLog.Info("Demo settings: {0}", Settings.ToString());
    });
}

void DemoManager::LoadSettings(std::function<void()> onComplete) {
    AbstractFileUtility::Instance().LoadFile<DemoSettings>(DEMO_SETTINGS_PATH, true, [this, onComplete](auto loaded) {
        if (!loaded) return LoadFromWorkingFolder(onComplete);
        Settings = std::move(*loaded);
        onComplete();
    });
}

void DemoManager::LoadFromWorkingFolder(std::function<void()> onComplete) {
    demoLog.Info("Failed to load demo settings from user path, looking for {0} next to executable.",
                 DEMO_SETTINGS_PATH);
    AbstractFileUtility::Instance().LoadFile<DemoSettings>(DEMO_SETTINGS_PATH, false, [this, onComplete](auto loaded) {
        if (!loaded) demoLog.Info("Failed to load demo settings from executable path. Creating default demo settings.");
        Settings = loaded.value_or(DemoSettings{.Mode = DEFAULT_DEMO_MODE});
        SaveDemoSettings([onComplete](bool) { onComplete(); });
    });
}

void DemoManager::ConfigureDemoSettings() {
    if (Settings.Mode == DemoSettings::DemoModeEnum::Off) Settings = DemoSettings();
    if (Settings.Mode == DemoSettings::DemoModeEnum::Conference) ApplyConferencePreset();
}

void DemoManager::ApplyConferencePreset() {
    Settings.SkipVerificationFlow = true;
    Settings.ForgetLastGameSettings = true;
    Settings.DisableAlarmClockSound = true;
    Settings.AlwaysShowControlsTutorial = true;
    Settings.HideProgressionStamps = true;
    Settings.ShowRestartDemoLabels = true;
    Settings.ShowDemoSettingsMenu = true;
    Settings.ShouldShowDemoInstruction = true;
    Settings.ShowFirstTimeMissionOnInitialBombBinderPickup = false;
    Settings.HideTimerInMirrorOverlay = false;
    Settings.HideFreeplayDevice = false;
    Settings.CustomToC = DEFAULT_CUSTOM_TOC;
    Settings.ConferenceToCSectionName = "BombBinder/section_conference_title";
}

void DemoManager::SaveDemoSettings(std::function<void(bool)> onComplete) {
    demoLog.Info("Saving demo settings.");
    if (Settings.ShouldSaveDemoSettings)
        AbstractFileUtility::Instance().Save(DEMO_SETTINGS_PATH, Settings, true, std::move(onComplete));
    else if (onComplete)
        onComplete(false);
}

}  // namespace game
