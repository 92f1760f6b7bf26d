#pragma once

#include "progress/PlayerSettings.h"

namespace game {

/// Loads, hands out and saves the player's options. Callers change the record in place and then ask for a save.
class PlayerSettingsManager {
public:
    static constexpr const char* PLAYER_SETTINGS_PATH = "playerSettings.xml";

    static PlayerSettingsManager& Instance();

    /// Reads the file, also a second time; where there is none, the defaults are written.
    void Initialize();
    bool Initialized() const { return initialized; }
    /// The defaults until the file is read.
    game::PlayerSettings& PlayerSettings() { return playerSettings; }
    /// Does nothing before `Initialize`: the defaults must not replace a file that was never read.
    void SavePlayerSettings();
    /// Tries again what could not be saved.
    void WriteUnsavedSettings();
    /// Takes over what another game has saved since the file was read, but for what has changed here.
    void JoinSettings();

private:
    game::PlayerSettings playerSettings;
    game::PlayerSettings settingsRead;  ///< as the file had them
    bool initialized = false;
    bool saveRequired = false;
};

}  // namespace game
