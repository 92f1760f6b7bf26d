#pragma once

#include <vector>

#include "engine/math/Math.h"
#include "engine/render/assets/Assets.h"

namespace engine {

/// Several pictures side by side in one, so that what shows them is drawn in one call.
struct Atlas {
    /// Where a picture went, from the atlas's upper left corner, in shares of its size.
    struct Place {
        Vec2 Corner{0};
        Vec2 Size{1};

        Vec2 Of(Vec2 uv) const { return Corner + uv * Size; }
    };

    TexturePtr Texture;
    std::vector<Place> Places;  ///< in the order of the pictures

    /// A picture that is listed twice gets one place. When they do not fit, all are halved until they do.
    static Atlas Pack(const std::vector<TexturePtr>& pictures, int longestSide);
};

}  // namespace engine
