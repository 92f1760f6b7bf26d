#include "progress/PlayerSettingsManager.h"

#include <algorithm>

#include "engine/log/Logger.h"
#include "platform/files/AbstractFileUtility.h"

namespace game {
namespace {

const engine::Logger playerSettingsLog("PlayerSettingsManager");

}  // namespace

PlayerSettingsManager& PlayerSettingsManager::Instance() {
    static PlayerSettingsManager instance;
    return instance;
}

void PlayerSettingsManager::Initialize() {
    if (initialized)
        playerSettingsLog.Debug("Already initialized, but loading PlayerSettings again as the user may have changed.");
    AbstractFileUtility::Instance().LoadOrCreate(PLAYER_SETTINGS_PATH, playerSettings, saveRequired, [this] {
        // People edit this file, and a volume is a factor on every sample.
        for (int* volume : {&playerSettings.MusicVolume, &playerSettings.SFXVolume})
            *volume = std::clamp(*volume, 0, 100);
        auto& vetoes = playerSettings.AccessibilitySettings.AccessibilityVeto;
        vetoes.resize(std::max(vetoes.size(), AccessibilitySettings::VETO_SLOTS), ComponentTypeEnum::Empty);
        initialized = true;
        playerSettingsLog.Debug("{0}", playerSettings.ToString());
    });
}

void PlayerSettingsManager::SavePlayerSettings() {
    if (!initialized) return;
    playerSettingsLog.Info("Saving player settings.");
    saveRequired = true;
    WriteUnsavedSettings();
}

void PlayerSettingsManager::WriteUnsavedSettings() {
    AbstractFileUtility::Instance().SaveIfRequired(PLAYER_SETTINGS_PATH, playerSettings, saveRequired);
}

}  // namespace game
