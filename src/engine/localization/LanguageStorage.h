#pragma once

#include <map>
#include <string>

namespace engine {

/// Where the `Localizer` keeps its settings. This one keeps them for the run; a game puts a subclass in its place
/// that stores them with the player's other settings.
class LanguageStorage {
public:
    /// The key under which the name of the start-up language is kept.
    static inline const std::string LANGUAGE_KEY = "Language";

    virtual ~LanguageStorage() = default;

    virtual void SetSetting_String(const std::string& key, const std::string& value) { settings[key] = value; }
    virtual std::string GetSetting_String(const std::string& key, const std::string& defaultValue) const {
        return settings.contains(key) ? settings.at(key) : defaultValue;
    }
    virtual void DeleteSetting(const std::string& key) { settings.erase(key); }
    virtual void ForceSaveSettings() {}
    virtual bool HasSetting(const std::string& key) const { return settings.contains(key); }

private:
    std::map<std::string, std::string> settings;
};

}  // namespace engine
