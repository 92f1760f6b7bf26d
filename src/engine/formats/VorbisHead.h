#pragma once

#include <string_view>

namespace engine {

/// The Vorbis library takes memory and stack for all that a file's head claims, and calls itself for each stream of a
/// chain. This throws a `ContentError` for a file that would crash it or keep it busy for long.
void RequireModestVorbisHead(std::string_view file);

}  // namespace engine
