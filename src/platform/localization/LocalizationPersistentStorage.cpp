#include "platform/localization/LocalizationPersistentStorage.h"

#include "engine/localization/Localizer.h"
#include "progress/PlayerSettingsManager.h"

namespace game {

namespace {

std::optional<std::string>& StoredCode() {
    return PlayerSettingsManager::Instance().PlayerSettings().LanguageCode;
}

}  // namespace

void LocalizationPersistentStorage::SetSetting_String(const std::string& key, const std::string& value) {
    if (!ShouldUsePlayerSettings(key)) return LanguageStorage::SetSetting_String(key, value);
    for (const engine::Language& language : engine::Localizer::Languages())
        if (language.Name == value) StoredCode() = language.Code;
    PlayerSettingsManager::Instance().SavePlayerSettings();
}

std::string LocalizationPersistentStorage::GetSetting_String(const std::string& key,
                                                             const std::string& defaultValue) const {
    if (!ShouldUsePlayerSettings(key)) return LanguageStorage::GetSetting_String(key, defaultValue);
    return engine::Localizer::FindLanguage(StoredCode().value_or("")).value_or(engine::Language()).Name;
}

bool LocalizationPersistentStorage::HasSetting(const std::string& key) const {
    return ShouldUsePlayerSettings(key) ? !StoredCode().value_or("").empty() : LanguageStorage::HasSetting(key);
}

}  // namespace game
