#pragma once

#include "engine/render/Overlay.h"
#include "engine/render/gl/SceneDrawer.h"

namespace engine::gl {

/// Draws an overlay's triangles over what is there.
class OverlayDrawer {
public:
    OverlayDrawer(Textures& textures, DrawStatistics& statistics);

    /// Stretched to cover the destination.
    void Draw(const Overlay& overlay, const Destination& destination);
    /// Wherever the matrix takes its pixels, and without its clips.
    void Draw(const Overlay& overlay, const Mat4& toScreen, const Destination& destination) {
        Draw(overlay, toScreen, destination, /*clips=*/false);
    }

private:
    void Draw(const Overlay& overlay, const Mat4& toScreen, const Destination& destination, bool clips);

    Textures& textures;
    DrawStatistics& statistics;
    Shader shader{"overlay"};
    VertexArrayHandle layout;
    BufferHandle vertexBuffer;
};

}  // namespace engine::gl
