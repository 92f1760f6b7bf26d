#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

/// What a PNG or JPEG file holds.
struct PictureFile {
    int Width = 0;
    int Height = 0;
    std::vector<std::uint8_t> Rgba;  ///< row by row from the top

    /// Throws a `ContentError` for any other bytes, and for a picture that is too large. May be called on any thread.
    static PictureFile Decode(std::string_view bytes);
};

}  // namespace engine
