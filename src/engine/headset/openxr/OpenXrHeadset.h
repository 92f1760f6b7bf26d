#pragma once

#include <memory>

#include "engine/headset/Headset.h"

namespace engine {

/// The headset of the machine's OpenXR runtime. Throws when there is no runtime or no headset, with one line that
/// tells a player what is missing. When the runtime fails later, the game quits with the code 1.
std::unique_ptr<Headset> FindOpenXrHeadset(const std::string& applicationName);

}  // namespace engine
