#include "platform/NaturalSortComparer.h"

#include <strings.h>

#include <algorithm>
#include <charconv>
#include <optional>

namespace game {
namespace {

std::optional<int> NumberOf(const std::string& part) {
    int number = 0;
    const auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), number);
    return error == std::errc() && end == part.data() + part.size() ? std::optional(number) : std::nullopt;
}

int CompareParts(const std::string& x, const std::string& y) {
    const auto xNumber = NumberOf(x);
    const auto yNumber = NumberOf(y);
    if (xNumber && yNumber) return (*xNumber > *yNumber) - (*xNumber < *yNumber);
    const int byLetters = ::strcasecmp(x.c_str(), y.c_str());
    return byLetters != 0 ? byLetters : y.compare(x);  // small letters before capitals
}

}  // namespace

int NaturalSortComparer::Compare(const std::string& x, const std::string& y) {
    if (x == y) return 0;
    const auto& xParts = PartsOf(x);
    const auto& yParts = PartsOf(y);
    const auto [xPart, yPart] = std::ranges::mismatch(xParts, yParts);
    const bool xGoesOn = xPart != xParts.end();
    const bool yGoesOn = yPart != yParts.end();
    const int order = xGoesOn && yGoesOn ? CompareParts(*xPart, *yPart) : yGoesOn - xGoesOn;
    return isAscending ? order : -order;
}

/// Runs of digits stand at the odd places, and what lies before, between and after them at the even ones.
const std::vector<std::string>& NaturalSortComparer::PartsOf(const std::string& text) {
    std::vector<std::string>& parts = table[text];
    if (!parts.empty()) return parts;
    parts.emplace_back();
    const auto isInDigits = [&parts] { return parts.size() % 2 == 0; };
    for (const char letter : text) {
        if (letter == ' ') continue;
        if ((letter >= '0' && letter <= '9') != isInDigits()) parts.emplace_back();
        parts.back() += letter;
    }
    if (isInDigits()) parts.emplace_back();
    return parts;
}

}  // namespace game
