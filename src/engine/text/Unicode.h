#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The code points of a UTF-8 text, with U+FFFD for what is broken.
std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view codePoints);
/// A control character, a mark of direction or the like, for which nothing is drawn.
bool IsInvisible(char32_t character);
/// An accent, a vowel sign or the like, which belongs to the letter before it.
bool IsCombiningMark(char32_t character);

}  // namespace engine
