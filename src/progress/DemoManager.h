#pragma once

#include <functional>

#include "progress/DemoSettings.h"

namespace game {

/// Finds the demo settings, among the player's files or else in the working folder, and applies their mode.
class DemoManager {
public:
    static constexpr auto DEFAULT_DEMO_MODE = DemoSettings::DemoModeEnum::FromFile;
    static constexpr auto DEFAULT_CUSTOM_TOC = DemoSettings::CustomTableOfContents::Conference;
    static constexpr const char* DEMO_SETTINGS_PATH = "demoSettings.xml";

    static DemoManager& Instance();

    DemoSettings Settings;  ///< those in force; the defaults before `Initialize`

    /// Reads the settings, also a second time.
    void Initialize();
    bool Initialized() const { return initialized; }

    /// Settings that did not come from among the player's files are saved there.
    void LoadSettings(std::function<void()> onComplete);
    void ConfigureDemoSettings();
    /// Writes nothing, and reports false, unless `ShouldSaveDemoSettings` is set.
    void SaveDemoSettings(std::function<void(bool success)> onComplete = {});
    /// Tries again what could not be saved.
    void WriteUnsavedSettings();
    /// Takes over what another game has saved since the file was read, but for what has changed here.
    void JoinSettings();

private:
    void LoadFromWorkingFolder(std::function<void()> onComplete);
    void ApplyConferencePreset();

    DemoSettings settingsRead;  ///< those that the file led to
    bool initialized = false;
    bool saveRequired = false;
};

}  // namespace game
