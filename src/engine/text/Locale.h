#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The habits of a written language, as ICU knows them. Texts are UTF-8. For the main thread only.
class Locale {
public:
    /// A code such as "en" or "pt-BR". One that ICU does not know gets the rules that most languages share.
    explicit Locale(std::string code) : code(std::move(code)) {}
    /// That of the `Localizer`'s current language.
    static Locale Current();

    const std::string& Code() const { return code; }
    /// Whether it is that language or a kind of it: "zh-TW" is "zh", but not "zh-CN".
    bool Is(std::string_view language) const;
    bool IsRightToLeft() const;

    /// The number of letters may change: "ß" becomes "SS".
    std::string ToUpper(std::string_view text) const;
    std::string ToLower(std::string_view text) const;
    /// Bytes that compare as the texts do in the language's dictionaries.
    std::string SortKey(std::string_view text) const;
    /// "zero", "one", "two", "few", "many" or "other".
    std::string PluralFormOf(double count) const;
    /// For each character, whether a new line may begin with it.
    std::vector<bool> LineStarts(std::u32string_view text) const;

private:
    std::string code;
};

}  // namespace engine
