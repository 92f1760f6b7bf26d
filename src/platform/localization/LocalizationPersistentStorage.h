#pragma once

#include "engine/localization/LanguageStorage.h"

namespace game {

/// Keeps the localizer's start-up language in the player's settings, as a language code.
class LocalizationPersistentStorage : public engine::LanguageStorage {
public:
    void SetSetting_String(const std::string& key, const std::string& value) override;
    std::string GetSetting_String(const std::string& key, const std::string& defaultValue) const override;
    bool HasSetting(const std::string& key) const override;

private:
    static bool ShouldUsePlayerSettings(const std::string& key) { return key == LANGUAGE_KEY; }
};

}  // namespace game
