#include "progress/PlayerSettingsManager.h"

#include <algorithm>

#include "engine/log/Logger.h"
#include "platform/files/AbstractFileUtility.h"
#include "progress/SettingsChanges.h"

namespace game {
namespace {

const engine::Logger playerSettingsLog("PlayerSettingsManager");

/// People edit the file, and a volume is a factor on every sample.
void Correct(PlayerSettings& settings) {
    for (int* volume : {&settings.MusicVolume, &settings.SFXVolume}) *volume = std::clamp(*volume, 0, 100);
    auto& vetoes = settings.AccessibilitySettings.AccessibilityVeto;
    vetoes.resize(std::max(vetoes.size(), AccessibilitySettings::VETO_SLOTS), ComponentTypeEnum::Empty);
}

}  // namespace

PlayerSettingsManager& PlayerSettingsManager::Instance() {
    static PlayerSettingsManager instance;
    return instance;
}

void PlayerSettingsManager::Initialize() {
    if (initialized)
        playerSettingsLog.Debug("Already initialized, but loading PlayerSettings again as the user may have changed.");
    AbstractFileUtility::Instance().LoadOrCreate(PLAYER_SETTINGS_PATH, playerSettings, saveRequired, [this] {
        Correct(playerSettings);
        if (!saveRequired) settingsRead = playerSettings;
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

void PlayerSettingsManager::JoinSettings() {
    if (!initialized) return;
    AbstractFileUtility::Instance().LoadFile<game::PlayerSettings>(PLAYER_SETTINGS_PATH, true, [this](auto other) {
        if (!other) return;
        Correct(*other);
        RepeatChanges(settingsRead, playerSettings, *other);
        playerSettings = std::move(*other);
    });
}

}  // namespace game
