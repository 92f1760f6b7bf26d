#include "engine/data/Base64.h"

#include <stdexcept>

namespace engine {
namespace {

constexpr std::string_view DIGITS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view BLANKS = " \t\r\n";

}  // namespace

std::string EncodeBase64(std::string_view bytes) {
    std::string text;
    unsigned bits = 0;
    int bitCount = 0;
    for (const unsigned char byte : bytes) {
        bits = bits << 8 | byte;
        for (bitCount += 8; bitCount >= 6; bitCount -= 6) text += DIGITS[bits >> (bitCount - 6) & 63];
    }
    if (bitCount > 0) text += DIGITS[bits << (6 - bitCount) & 63];
    while (text.size() % 4 != 0) text += '=';
    return text;
}

std::string DecodeBase64(std::string_view text) {
    std::string bytes;
    unsigned bits = 0;
    int bitCount = 0;
    for (const char letter : text.substr(0, text.find_last_not_of("= \t\r\n") + 1)) {
        const std::size_t digit = DIGITS.find(letter);
        if (digit == DIGITS.npos && BLANKS.find(letter) != BLANKS.npos) continue;
        if (digit == DIGITS.npos) throw std::runtime_error("the text is not Base64");
        bits = bits << 6 | static_cast<unsigned>(digit);
        bitCount += 6;
        if (bitCount < 8) continue;
        bitCount -= 8;
        bytes += static_cast<char>(bits >> bitCount);
    }
    return bytes;
}

}  // namespace engine
