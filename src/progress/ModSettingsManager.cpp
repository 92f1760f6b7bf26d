#include "progress/ModSettingsManager.h"

#include <algorithm>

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
        if (!saveRequired) settingsRead = modSettings;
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

void ModSettingsManager::JoinSettings() {
    if (!initialized) return;
    AbstractFileUtility::Instance().LoadFile<game::ModSettings>(MOD_SETTINGS_PATH, true, [this](auto other) {
        if (!other) return;
        const auto isIn = [](const std::vector<std::string>& paths) {
            return [&paths](const std::string& path) { return std::ranges::count(paths, path) > 0; };
        };
        const std::vector<std::string>& before = settingsRead.DisabledModPaths;
        std::vector<std::string>& own = modSettings.DisabledModPaths;
        std::vector<std::string>& joined = other->DisabledModPaths;
        std::erase_if(joined, [&](const auto& path) { return isIn(before)(path) && !isIn(own)(path); });
        std::ranges::copy_if(own, std::back_inserter(joined),
                             [&](const auto& path) { return !isIn(before)(path) && !isIn(joined)(path); });
        own = std::move(joined);
    });
}

}  // namespace game
