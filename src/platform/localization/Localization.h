#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Event.h"
#include "engine/scene/GameObject.h"

namespace game {

struct LanguageChoice {
    std::string Code;
    std::string DisplayName;  ///< in the language itself
    bool IsBeta = false;
};

/// The game's translations and languages. Terms live in content/languages/CODE/AREA.json, and name their parameters as
/// "{[NAME]}".
class Localization {
public:
    /// Raised after every localization pass, once there is a `LocalizationManager`.
    static inline engine::Event<void()> OnLocalizeEvent;
    static inline bool DebugForceRTLBehaviour = false;

    /// Parameters are not filled in. Empty for an unknown term.
    static std::string GetLocalizedString(std::string_view term, bool fixForRTL = true);
    /// Never marked as right to left: the mark would make the two halves of a number change places.
    static std::string GetDecimalSeparator();
    static bool TermExists(std::string_view term);
    /// Has the line shown from right to left; digits keep their order.
    static std::string ApplyRTLFix(std::string_view line);
    /// Not for display: texts turn right-to-left words round by themselves.
    static std::string ReverseWord(std::string_view word);
    /// Such as "\u0041" for "A".
    static std::string GetUnicodeCodePoints(std::string_view input);

    /// Inside an object's localize callback: the translation that is about to be shown, and its term.
    static const std::string& MainTranslation();
    static void SetMainTranslation(std::string translation);
    static const std::string& CallBackTerm();

    /// An object without an `engine::Localize` component ("term" in its template) is left alone.
    static void SetTerm(const std::string& term, engine::GameObject& object);
    static std::optional<std::string> GetTerm(const engine::GameObject& object);
    static void SetParameter(const std::string& key, const std::string& value, engine::GameObject& object);

    static std::string GetCurrentLanguage();
    static std::string GetCurrentLanguageCode();
    /// That of the manual to show and to share: English for a language that is not the game's own.
    static std::string GetManualLanguageCode();
    static bool IsCurrentLanguageRTL();
    /// Its first page then lies on the right.
    static bool IsManualRTL();
    static std::vector<std::string> GetAllLanguageCodes();
    static void PreviousLanguage();
    static void NextLanguage();
    static void RefreshLanguage();
    /// An unknown code is logged and changes nothing.
    static void ChangeLanguageByLanguageCode(const std::string& languageCode, bool savePlayerSettings);
    /// By display name, those in beta last.
    static std::vector<LanguageChoice> GetAllLanguageChoices();
    static bool IsCurrentLanguageInBeta();

    /// A term that exists stays as it is.
    static void AddModTermData(const std::string& term, const std::string& englishString);
    /// Forgets such a term, and answers with its text; none when there is none.
    static std::optional<std::string> TakeModTermData(const std::string& term);
    /// Lets the manual's texture terms find the pictures of the current language.
    static void UpdateManualTextureAssets();

private:
    static void ChangeLanguage(int offset);
};

}  // namespace game
