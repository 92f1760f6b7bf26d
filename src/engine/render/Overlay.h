#pragma once

#include <boost/describe/enum.hpp>
#include <optional>
#include <span>

#include "engine/math/Color.h"
#include "engine/math/Shapes.h"
#include "engine/scene/Event.h"

namespace engine {

class Texture;

struct OverlayVertex {
    Vec2 Position{0};  ///< pixels from the lower left corner
    Vec2 Uv{0};        ///< from the texture's upper left corner; 0 to 1, but in texels for a distance field
    Color Colour;
};

/// Flat triangles over a finished picture, blended in the order given: the screen interface and the fades.
/// Neighbours with the same texture and clip are drawn in one call. Textures must live until the frame is drawn.
class Overlay {
public:
    struct Batch {
        const engine::Texture* Texture;
        std::optional<Rect> Clip;
        std::size_t First, Count;
    };

    /// What it lies on. Without a headset there is only the window.
    enum class Surface {
        Window,
        Monitor,  ///< the window, while it does not stand in for a simulated headset
        World,    ///< a board that stands ahead of the player
        Eyes,     ///< stretched over each eye's picture
    };
    BOOST_DESCRIBE_NESTED_ENUM(Surface, Window, Monitor, World, Eyes)

    /// Raised for each surface in each frame that is drawn.
    static inline Event<void(Overlay&)> OnDraw;

    /// What is added shows only inside this.
    std::optional<Rect> Clip;

    explicit Overlay(Vec2 size, Surface surface = Surface::Window) : size(size), surface(surface) {}

    Surface LiesOn() const { return surface; }
    /// Of the picture, in pixels.
    Vec2 Size() const { return size; }

    /// Three vertices for each triangle, in any winding.
    void AddTriangles(std::span<const OverlayVertex> corners, const Texture* texture = nullptr);
    /// `uv` runs from the upper left corner of the part of the texture that is shown.
    void AddRect(const Rect& rect, Color colour, const Texture* texture = nullptr, const Rect& uv = {{0, 0}, {1, 1}});
    /// Covers the whole picture.
    void Fill(Color colour) { AddRect({Vec2(0), size}, colour); }

    const std::vector<OverlayVertex>& Vertices() const { return vertices; }
    const std::vector<Batch>& Batches() const { return batches; }

private:
    Vec2 size;
    Surface surface;
    std::vector<OverlayVertex> vertices;
    std::vector<Batch> batches;
};

}  // namespace engine
