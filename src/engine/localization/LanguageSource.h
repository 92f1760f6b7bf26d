#pragma once

#include <boost/describe/class.hpp>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Language {
    std::string Name;  ///< in English
    std::string Code;  ///< such as "en" or "pt-BR"
    bool IsEnabled = true;
};
BOOST_DESCRIBE_STRUCT(Language, (), (Name, Code, IsEnabled))

/// A table of terms with their translations into some languages: the game's own, a mod's, or one from a file.
class LanguageSource {
public:
    struct Term {
        std::map<std::string, std::string, std::less<>> Translations;  ///< by language code
        bool IsTexture = false;                                        ///< its translations name assets
    };

    /// The first one stands in where another lacks a translation.
    std::vector<Language> Languages;
    std::map<std::string, Term, std::less<>> Terms;
    /// Picture files, by the names that texture terms translate to.
    std::map<std::string, std::filesystem::path, std::less<>> Assets;

    /// The game's own: the languages of "languages/languages.json" with the files of "languages/CODE/".
    /// Only the first is read at once, the others when they are asked for. A broken file throws a `ContentError`.
    static LanguageSource Load();
    /// Puts all terms of that language into `Terms`, if they are not there yet.
    void Read(std::string_view code);

    /// Adds the language unless its code is there.
    void AddLanguage(const Language& language);
    /// Adds comma-separated values whose head is `Key,Type,Desc` (the last two may be missing) and a column for each
    /// language, such as `French [fr]`. Throws a `ContentError`, and adds nothing, when the text is no such table.
    void ImportCsv(std::string_view text);

    /// None when the term is unknown or not translated into that language.
    const std::string* Find(std::string_view term, std::string_view code);

private:
    void ReadTerms(const std::string& file, const std::string& code);
    const std::string* FindAmongRead(std::string_view term, std::string_view code) const;

    std::set<std::string, std::less<>> unreadLanguages;
};

}  // namespace engine
