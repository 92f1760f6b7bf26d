#include "progress/DemoManager.h"

#include "engine/log/Logger.h"
#include "platform/files/AbstractFileUtility.h"
#include "progress/SettingsChanges.h"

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
        if (!saveRequired) settingsRead = Settings;
        initialized = true;
        demoLog.Info("Demo settings: {0}", Settings.ToString());
    });
}

void DemoManager::LoadSettings(std::function<void()> onComplete) {
    WriteUnsavedSettings();
    if (saveRequired) return onComplete();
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
        SaveDemoSettings([this, onComplete](bool) {
            saveRequired = false;  // nothing of the player's is in them
            onComplete();
        });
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
    saveRequired = false;
    if (Settings.ShouldSaveDemoSettings)
        AbstractFileUtility::Instance().Save(DEMO_SETTINGS_PATH, Settings, true, [this, onComplete](bool success) {
            saveRequired = !success;
            if (onComplete) onComplete(success);
        });
    else if (onComplete)
        onComplete(false);
}

void DemoManager::WriteUnsavedSettings() {
    if (saveRequired) SaveDemoSettings();
}

void DemoManager::JoinSettings() {
    if (!initialized) return;
    AbstractFileUtility::Instance().LoadFile<DemoSettings>(DEMO_SETTINGS_PATH, true, [this](auto other) {
        if (!other) return;
        const DemoSettings own = std::exchange(Settings, std::move(*other));
        ConfigureDemoSettings();
        RepeatChanges(settingsRead, own, Settings);
    });
}

}  // namespace game
