#pragma once

#include <optional>
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Math.h"

namespace engine {

class Material;
class Mesh;
class Texture;

/// Where the items of a `SortingGroup` stand, all together, among what blends.
struct DrawGroup {
    std::size_t FirstItem = 0;  ///< tells it from other groups
    int RenderOrder = 0;
    Vec3 Middle{0};
    float Opacity = 1;
};

/// One submesh at one place. What it points to must live until the camera has drawn.
struct DrawItem {
    const engine::Mesh* Mesh = nullptr;
    int Submesh = 0;
    const engine::Material* Material = nullptr;
    const engine::Texture* Texture = nullptr;  ///< in place of the material's
    Mat4 Matrix{1};
    Color Tint;
    int RenderOrder = 0;  ///< added to the material's
    int Layer = 0;
    bool CastsShadow = false;
    std::optional<DrawGroup> Group;
};

/// A soft spot of light that is added to the picture: an ellipsoid, as the camera sees it.
struct DrawGlow {
    Vec3 Position{0};
    glm::mat3 Axes{1};  ///< from the middle to where it has faded away
    Color Colour;       ///< at its middle, on the screen; alpha is its strength
    int Layer = 0;
    bool IsFlat = false;  ///< lies in its first two axes and does not turn to the camera
};

/// All that the renderers hand in for one picture. Culling, ordering and merging are the graphics device's work.
struct DrawList {
    Vec3 Eye{0};  ///< for what turns to the camera
    std::vector<DrawItem> Items;
    std::vector<DrawGlow> Glows;

    /// Starts over with what all renderers show now. The items of a group follow each other, as their objects do.
    void Collect(Vec3 eye);
};

}  // namespace engine
