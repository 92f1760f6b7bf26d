#pragma once

#include <string>

namespace game {

/// A picture of `SVGGenerator` made ready to stand inside a web page: its labels hold the words of the current
/// language, and it has no XML declaration.
std::string FillSVGLabels(const std::string& svg);

}  // namespace game
