/*
 * Writes numbers as English ordinals, in digits with a suffix or as a word.
 */
#include "rules/Ordinals.h"

#include <fmt/format.h>

#include <array>

namespace game {

std::string Ordinal(int number) {
    static constexpr std::array SUFFIXES = {"th", "st", "nd", "rd"};
    const int last = number % 10;
    // The tens digit goes first: 112 has a 1 there and gives "112th", while 122 gives "122nd".
    const bool isTeen = number / 10 % 10 == 1;
    return fmt::format("{0}{1}", number, SUFFIXES[isTeen || last < 0 || last > 3 ? 0 : last]);
}

std::string OrdinalWord(int number) {
    static constexpr std::array WORDS = {"First", "Second",  "Third",  "Fourth", "Fifth",
                                         "Sixth", "Seventh", "Eighth", "Ninth"};
    return number >= 1 && number <= std::ssize(WORDS) ? WORDS[number - 1] : "";
}

}  // namespace game
