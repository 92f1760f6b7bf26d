#pragma once

#include <nlohmann/json.hpp>

/// The files of a game in these languages, by their names among the resources. English comes first and has the code
/// 738, and 999 in an outdated edition; the others have a name, an edition and a code, but no words of their own.
inline std::map<std::string, std::string> MadeUpLanguages(const std::vector<std::string>& codes) {
    std::map<std::string, std::string> files;
    auto languages = nlohmann::json::array(), editions = nlohmann::json::array();
    const auto addEdition = [&editions](const std::string& language, const std::string& code, bool isValid) {
        editions.push_back({{"ManualVersion", std::to_string(editions.size() + 1)},
                            {"LockCode", code},
                            {"LanguageCode", language},
                            {"Seed", 1},
                            {"IsValid", isValid}});
    };
    int code = 500;
    for (const std::string& language : codes) {
        languages.push_back({{"Name", language}, {"Code", language}});
        addEdition(language, language == "en" ? "738" : std::to_string(++code), true);
        if (language != "en")
            files["languages/" + language + "/General.json"] =
                nlohmann::json{{"General/languageDisplayName", language}}.dump();
    }
    addEdition("en", "999", false);
    files["languages/languages.json"] = languages.dump();
    files["Manual/ManualMetaData.json"] = editions.dump();
    return files;
}

/// More than one page of the list holds, and one of them read from right to left.
inline const std::vector<std::string> FOURTEEN_LANGUAGES = {"en", "cs", "da", "de", "es", "fi", "fr",
                                                            "he", "hu", "it", "nl", "pl", "ro", "sv"};
