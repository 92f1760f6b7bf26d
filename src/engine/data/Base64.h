#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string EncodeBase64(std::string_view bytes);
/// Blanks and line breaks are passed over; anything else that does not belong throws.
std::string DecodeBase64(std::string_view text);

}  // namespace engine
