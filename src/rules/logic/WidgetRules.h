#pragma once

#include <array>
#include <string_view>

namespace game {

/// The labels that an indicator can carry. Rules and bombs draw from them by their place.
inline constexpr std::array<const char*, 11> INDICATOR_LABELS = {"SND", "CLR", "CAR", "IND", "FRQ", "SIG",
                                                                 "NSA", "MSA", "TRN", "BOB", "FRK"};

constexpr bool IsLastDigitEven(std::string_view serial) {
    return serial.find_last_of("02468") + 1 == serial.size() && !serial.empty();
}

constexpr bool ContainsVowel(std::string_view serial) {
    return serial.find_first_of("AEIOU") != std::string_view::npos;
}

constexpr bool StartsWithLetter(std::string_view serial) {
    const char first = serial.empty() ? '0' : serial.front();
    return (first >= 'A' && first <= 'Z') || (first >= 'a' && first <= 'z');
}

}  // namespace game
