#include "engine/text/Locale.h"

#include <fmt/format.h>
#include <unicode/brkiter.h>
#include <unicode/coll.h>
#include <unicode/plurrule.h>
#include <unicode/uloc.h>
#include <unicode/uscript.h>

#include <algorithm>
#include <array>
#include <map>
#include <memory>

#include "engine/localization/Localizer.h"

namespace engine {
namespace {

icu::UnicodeString ToIcu(std::string_view text) {
    return icu::UnicodeString::fromUTF8(text);
}

std::string FromIcu(const icu::UnicodeString& text) {
    std::string utf8;
    return text.toUTF8String(utf8);
}

icu::Locale IcuLocaleOf(const std::string& code) {
    UErrorCode status = U_ZERO_ERROR;
    const icu::Locale locale = icu::Locale::forLanguageTag(code, status);
    return U_SUCCESS(status) ? locale : icu::Locale::getRoot();
}

/// One of ICU's tools for a language, made when it is first needed.
template <class Tool>
Tool& ToolFor(const std::string& code, Tool* (*make)(const icu::Locale&, UErrorCode&)) {
    static std::map<std::string, std::unique_ptr<Tool>> tools;
    std::unique_ptr<Tool>& tool = tools[code];
    UErrorCode status = U_ZERO_ERROR;
    if (!tool) tool.reset(make(IcuLocaleOf(code), status));
    if (!tool) throw std::runtime_error(fmt::format("ICU has no rules for \"{}\": {}", code, u_errorName(status)));
    return *tool;
}

/// Strict, so that no Japanese line begins with a small kana or a long vowel's stroke, and by phrases, so that
/// none begins inside a Japanese word.
icu::BreakIterator* MakeLineBreaker(const icu::Locale& language, UErrorCode& status) {
    icu::Locale strict = language;
    strict.setKeywordValue("lb", "strict", status);
    strict.setKeywordValue("lw", "phrase", status);
    return icu::BreakIterator::createLineInstance(strict, status);
}

bool IsHangul(char32_t character) {
    return uscript_hasScript(character, USCRIPT_HANGUL) && u_isalpha(character);
}

/// Compounds are written in these, and the phrases' dictionary knows only their parts.
bool IsKanjiOrKatakana(char32_t character) {
    return u_isalpha(character) &&
           (uscript_hasScript(character, USCRIPT_HAN) || uscript_hasScript(character, USCRIPT_KATAKANA));
}

/// Where the dictionaries end a word too soon: after what Thai makes nouns with, and inside the Chinese words for a
/// module, a drum, a vent and contents.
bool EndsInsideWord(std::u32string_view text) {
    return std::ranges::any_of(std::array{U"ผู้", U"นัก", U"การ", U"ความ", U"ห้อง", U"模", U"轉", U"洩", U"洩壓", U"內容"},
                               [&](const char32_t* beginning) { return text.ends_with(beginning); });
}

}  // namespace

Locale Locale::Current() {
    return Locale(Localizer::CurrentLanguage().Code);
}

bool Locale::Is(std::string_view language) const {
    return code.starts_with(language) && (code.size() == language.size() || code[language.size()] == '-');
}

bool Locale::IsRightToLeft() const {
    return uloc_isRightToLeft(code.c_str());
}

std::string Locale::ToUpper(std::string_view text) const {
    return FromIcu(ToIcu(text).toUpper(IcuLocaleOf(code)));
}

std::string Locale::ToLower(std::string_view text) const {
    return FromIcu(ToIcu(text).toLower(IcuLocaleOf(code)));
}

std::string Locale::SortKey(std::string_view text) const {
    const icu::Collator& collator = ToolFor<icu::Collator>(code, icu::Collator::createInstance);
    const icu::UnicodeString source = ToIcu(text);
    std::string key(collator.getSortKey(source, nullptr, 0), '\0');
    collator.getSortKey(source, reinterpret_cast<std::uint8_t*>(key.data()), key.size());
    return key;
}

std::string Locale::PluralFormOf(double count) const {
    return FromIcu(ToolFor<icu::PluralRules>(code, icu::PluralRules::forLocale).select(count));
}

std::vector<bool> Locale::LineStarts(std::u32string_view text) const {
    const auto units = icu::UnicodeString::fromUTF32(reinterpret_cast<const UChar32*>(text.data()), text.size());
    // The phrases' dictionary has the Chinese words too, but ICU opens it for Japanese only.
    icu::BreakIterator& breaker = ToolFor(Is("zh") ? "ja" : code, MakeLineBreaker);
    breaker.setText(units);

    std::vector<bool> starts(text.size());
    int unit = 0, nextBreak = breaker.next();
    for (std::size_t i = 0; i < text.size(); ++i, unit = units.moveIndex32(unit, 1)) {
        if (unit != nextBreak) continue;
        // Korean has spaces, and short texts read better when they break only there.
        const auto isBetween = [&](auto isOfKind) { return isOfKind(text[i - 1]) && isOfKind(text[i]); };
        starts[i] =
            !isBetween(IsHangul) && !(Is("ja") && isBetween(IsKanjiOrKatakana)) && !EndsInsideWord(text.substr(0, i));
        nextBreak = breaker.next();
    }

    // No paragraph leaves its last letter or sign alone.
    int count = 0;
    for (std::size_t i = text.size(); i-- > 0;) {
        if (text[i] == '\n') count = 0;
        if (U_GET_GC_MASK(text[i]) & (U_GC_L_MASK | U_GC_N_MASK | U_GC_S_MASK)) ++count;
        if (count == 1) starts[i] = false;
    }
    return starts;
}

}  // namespace engine
