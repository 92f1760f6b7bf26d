#include "engine/text/Unicode.h"

#include <unicode/uchar.h>
#include <unicode/unistr.h>

namespace engine {

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string codePoints;
    codePoints.reserve(text.size());
    for (std::size_t at = 0; at < text.size();) {
        char32_t code = 0;
        U8_NEXT_OR_FFFD(text, at, text.size(), code);
        codePoints += code;
    }
    return codePoints;
}

std::string EncodeUtf8(std::u32string_view codePoints) {
    std::string text;
    const auto* codes = reinterpret_cast<const UChar32*>(codePoints.data());
    return icu::UnicodeString::fromUTF32(codes, codePoints.size()).toUTF8String(text);
}

bool IsInvisible(char32_t character) {
    return u_charType(character) == U_CONTROL_CHAR ||
           u_hasBinaryProperty(character, UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

bool IsCombiningMark(char32_t character) {
    return U_GET_GC_MASK(character) & U_GC_M_MASK;
}

}  // namespace engine
