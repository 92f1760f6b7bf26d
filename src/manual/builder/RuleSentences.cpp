#include "manual/builder/RuleSentences.h"

#include <unicode/uchar.h>
#include <unicode/uscript.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/text/Unicode.h"

namespace game {
namespace {

bool IsPartOfSpacedWord(char32_t character) {
    constexpr UScriptCode UNSPACED[] = {USCRIPT_HAN, USCRIPT_HIRAGANA, USCRIPT_KATAKANA, USCRIPT_HANGUL, USCRIPT_THAI};
    return (u_isalnum(character) || engine::IsCombiningMark(character)) &&
           std::ranges::none_of(UNSPACED, [&](UScriptCode script) { return uscript_hasScript(character, script); });
}

bool MayCutBefore(std::u32string_view text, size_t at) {
    if (at == 0 || at == text.size()) return true;
    return !engine::IsCombiningMark(text[at]) && !(IsPartOfSpacedWord(text[at - 1]) && IsPartOfSpacedWord(text[at]));
}

/// The length of the longest phrase of the list that stands there; 0 for none.
size_t PhraseAt(std::u32string_view text, size_t at, std::u32string_view list) {
    if (!MayCutBefore(text, at)) return 0;
    size_t longest = 0;
    for (size_t start = 0, end; start < list.size(); start = end + 1) {
        end = std::min(list.find('|', start), list.size());
        const std::u32string_view phrase = list.substr(start, end - start);
        if (text.substr(at).starts_with(phrase) && MayCutBefore(text, at + phrase.size()))
            longest = std::max(longest, phrase.size());
    }
    return longest;
}

}  // namespace

engine::Json Stressed(std::string_view text, std::string_view list) {
    const std::u32string letters = engine::DecodeUtf8(text), phrases = engine::DecodeUtf8(list);
    engine::Json runs;
    size_t start = 0;
    for (size_t at = 0; at < letters.size();) {
        const size_t length = PhraseAt(letters, at, phrases);
        if (length == 0) {
            ++at;
            continue;
        }
        runs.push_back({{"Plain", engine::EncodeUtf8(letters.substr(start, at - start))},
                        {"Bold", engine::EncodeUtf8(letters.substr(at, length))}});
        start = at += length;
    }
    runs.push_back({{"Plain", engine::EncodeUtf8(letters.substr(start))}});
    return runs;
}

engine::Json RuleSentence(std::string_view text, std::string_view stressList) {
    size_t gap = text.find('\n');
    if (const size_t comma = text.rfind(", "); gap == text.npos && comma != text.npos) gap = comma + 1;
    return {{"Condition", Stressed(text.substr(0, gap), stressList)},
            {"Action", Stressed(gap == text.npos ? "" : text.substr(gap + 1), stressList)}};
}

}  // namespace game
