#pragma once

#include "engine/render/Overlay.h"
#include "engine/render/gl/SceneDrawer.h"

namespace engine::gl {

/// Draws an overlay's triangles over what is there.
class OverlayDrawer {
public:
    OverlayDrawer(Textures& textures, DrawStatistics& statistics);

    void Draw(const Overlay& overlay, const Destination& destination);

private:
    Textures& textures;
    DrawStatistics& statistics;
    Shader shader{"overlay"};
    VertexArrayHandle layout;
    BufferHandle vertexBuffer;
};

}  // namespace engine::gl
