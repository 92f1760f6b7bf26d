#pragma once

#include <optional>

#include "engine/localization/LanguageSource.h"
#include "engine/localization/LanguageStorage.h"
#include "engine/scene/Event.h"

namespace engine {

using TermParameters = std::map<std::string, std::string>;

/// Knows the values of parameters that any translation may use.
class ParameterProvider {
public:
    /// None for a name that it does not know.
    virtual std::optional<std::string> GetParameterValue(const std::string& name) const = 0;

protected:
    ~ParameterProvider() = default;
};

/// Turns terms into the words of the current language, and has every `Localize` component follow a change of it.
/// The game's own terms are read on first use; further sources can be added at any time.
class Localizer {
public:
    /// Raised before and after every pass over the `Localize` components.
    static inline Event<void()> OnBeforeLocalize, OnLocalize;
    /// Asked in order for the parameters that an object does not have itself.
    static inline std::vector<const ParameterProvider*> ParameterProviders;

    /// In the order in which they are asked; the first is the game's own.
    static std::vector<std::shared_ptr<LanguageSource>>& Sources();
    static void SetStorage(std::unique_ptr<LanguageStorage> storage);

    /// The enabled languages of all sources.
    static std::vector<Language> Languages();
    static std::optional<Language> FindLanguage(std::string_view code);
    /// The first that the system's settings ask for and the game has, or else the game's first.
    static Language SystemLanguage();
    /// At first the one that the storage remembers, or else the system's.
    static const Language& CurrentLanguage();
    /// An unknown code changes nothing, and answers false.
    static bool SetLanguage(std::string_view code, bool remember);
    /// Has the active components apply their terms: all if forced, else those that show another language.
    static void LocalizeAll(bool force);

    static bool HasTerm(std::string_view term);
    /// In the first language of the term's source where it is not translated; empty for an unknown term.
    static std::string Translate(std::string_view term, std::string_view code = CurrentLanguage().Code);
    /// The picture that a texture term stands for in the current language.
    static std::optional<std::filesystem::path> FindTexture(std::string_view term);
    /// Replaces each "{[NAME]}" whose value is known. Values are not searched again.
    /// "{[NAME|one:# wire|other:# wires]}" takes the form that the current language wants for the value, or one named
    /// for the number itself, such as "=0"; "#" stands for the value.
    static std::string FillParameters(std::string_view text, const TermParameters& own = {},
                                      const std::string& code = CurrentLanguage().Code);
    /// Marks each line as running from right to left, whatever it begins with. The letters keep their order: it is
    /// the text's layout that joins and turns them.
    static std::string MarkRightToLeft(std::string_view text);
};

}  // namespace engine
