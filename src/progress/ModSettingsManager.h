#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

namespace game {

struct ModSettings {
    std::vector<std::string> DisabledModPaths;

    BOOST_DESCRIBE_CLASS(ModSettings, (), (DisabledModPaths), (), ())
};

/// Loads, hands out and saves the list of mod folders that the player has switched off.
class ModSettingsManager {
public:
    static constexpr const char* MOD_SETTINGS_PATH = "modSettings.xml";

    static ModSettingsManager& Instance();

    /// Reads the file, also a second time; where there is none, the defaults are written.
    void Initialize();
    bool Initialized() const { return initialized; }
    game::ModSettings& ModSettings() { return modSettings; }
    /// Does nothing before `Initialize`.
    void SaveModSettings();
    /// Tries again what could not be saved.
    void WriteUnsavedSettings();
    /// Takes over what another game has saved since the file was read, but for the mods that were switched here.
    void JoinSettings();

private:
    game::ModSettings modSettings;
    game::ModSettings settingsRead;  ///< as the file had them
    bool initialized = false;
    bool saveRequired = false;
};

}  // namespace game
