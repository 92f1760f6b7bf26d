#pragma once

#include <string>
#include <string_view>

namespace game {

/// Gives each `<text>` of a page's drawings the current language's fonts for its family, "Label" or "Text", and makes
/// its words fit their place.
std::string FitLabels(std::string_view page);

}  // namespace game
