#pragma once

#include <string>
#include <string_view>

namespace game {

/// Turns each `<text>` of a page's drawings, a word centred in one of their fonts, into an outline that fits its place.
/// As text it would be at the mercy of browser and typesetter; a screen reader still tells it.
std::string DrawLabels(std::string_view page);

}  // namespace game
