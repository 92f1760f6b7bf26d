#include "engine/text/Unicode.h"

#include <unicode/uchar.h>

#include <bit>

namespace engine {
namespace {

constexpr char32_t REPLACEMENT = 0xFFFD;

char32_t TakeCodePoint(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    const int length = std::countl_one(lead);
    if (length == 0) return lead;
    if (length == 1 || length > 4) return REPLACEMENT;

    char32_t code = lead & (0x7F >> length);
    for (int i = 1; i < length; ++i) {
        if (text.empty() || (text.front() & 0xC0) != 0x80) return REPLACEMENT;
        code = code << 6 | (text.front() & 0x3F);
        text.remove_prefix(1);
    }
    constexpr char32_t LEAST_OF_LENGTH[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool isSurrogate = code >= 0xD800 && code <= 0xDFFF;
    return code < LEAST_OF_LENGTH[length] || code > 0x10FFFF || isSurrogate ? REPLACEMENT : code;
}

}  // namespace

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string codePoints;
    codePoints.reserve(text.size());
    while (!text.empty()) codePoints += TakeCodePoint(text);
    return codePoints;
}

std::string EncodeUtf8(std::u32string_view codePoints) {
    constexpr unsigned char LEADS[] = {0x00, 0xC0, 0xE0, 0xF0};
    std::string text;
    for (const char32_t code : codePoints) {
        const int following = (code >= 0x80) + (code >= 0x800) + (code >= 0x10000);
        text += static_cast<char>(LEADS[following] | code >> 6 * following);
        for (int i = following - 1; i >= 0; --i) text += static_cast<char>(0x80 | (code >> 6 * i & 0x3F));
    }
    return text;
}

bool IsInvisible(char32_t character) {
    return u_charType(character) == U_CONTROL_CHAR ||
           u_hasBinaryProperty(character, UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

bool IsCombiningMark(char32_t character) {
    return U_GET_GC_MASK(character) & U_GC_M_MASK;
}

}  // namespace engine
