#pragma once

#include <filesystem>

#include "engine/scene/Component.h"

namespace engine {
class LanguageSource;
}

namespace game {

/// Joins the engine's localizer to the game for the whole run: the start-up language of the player's settings, the
/// parameters that every translation may use, the manual's pictures, and languages from outside the game.
class LocalizationManager : public engine::Component {
public:
    /// Below the working folder: a folder for each further language.
    static constexpr const char* LOCALIZATION_PATH = "language";

    static inline engine::Ptr<LocalizationManager> Instance;

    /// The instance, made unless there is one.
    static LocalizationManager& Create();

    engine::LanguageSource& CreateAndAddLanguageSource(const std::string& name);
    /// Adds the "Localization.csv" and the PNG files of each folder in this one. One that is broken, or whose word
    /// lists can't be played, is logged and left out.
    void LoadLanguagesFrom(const std::filesystem::path& folder);

private:
    void OnCreated() override;
    void OnStarted() override;

    void LoadLanguage(const std::filesystem::path& folder);

    BOOST_DESCRIBE_CLASS(LocalizationManager, (engine::Component), (), (), ())
};

}  // namespace game
