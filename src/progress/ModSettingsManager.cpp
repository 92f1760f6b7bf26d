#include "progress/ModSettingsManager.h"

#include "engine/log/Logger.h"
#include "platform/files/AbstractFileUtility.h"

namespace game {
namespace {

const engine::Logger modSettingsLog("ModSettingsManager");

}  // namespace

ModSettingsManager& ModSettingsManager::Instance() {
    static ModSettingsManager instance;
    return instance;
}

void ModSettingsManager::Initialize() {
    if (initialized)
        modSettingsLog.Debug("Already initialized, but loading ModSettings again as the user may have changed.");
    AbstractFileUtility::Instance().LoadOrCreate(MOD_SETTINGS_PATH, modSettings, saveRequired, [this] {
        initialized = true;
        modSettingsLog.Debug("ModSettings: DisabledModPaths: {0}", fmt::join(modSettings.DisabledModPaths, ", "));
    });
}

void ModSettingsManager::SaveModSettings() {
    if (!initialized) return;
    modSettingsLog.Info("Saving mod settings.");
    saveRequired = true;
    WriteUnsavedSettings();
}

void ModSettingsManager::WriteUnsavedSettings() {
    AbstractFileUtility::Instance().SaveIfRequired(MOD_SETTINGS_PATH, modSettings, saveRequired);
}

}  // namespace game
