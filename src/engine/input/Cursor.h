#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

/// The system's mouse cursor over the game's window. Without a window, the wishes are only kept.
class Cursor {
public:
    struct Image {
        int Width = 0, Height = 0;
        std::vector<std::uint8_t> Pixels;  ///< red, green, blue and alpha, from the top row down
        int HotspotX = 0, HotspotY = 0;    ///< from the upper left corner
    };
    enum class SystemShape { Arrow, Hand, Move };

    static inline bool IsVisible = true;
    /// Shown while there is no picture.
    static inline SystemShape Shape = SystemShape::Arrow;
    static inline std::shared_ptr<const Image> Picture;
};

}  // namespace engine
