#pragma once

#include "engine/render/CameraEffect.h"
#include "engine/render/gl/SceneDrawer.h"

namespace engine::gl {

/// Copies what a camera drew, and draws it back through a `CameraEffect`.
class EffectDrawer {
public:
    void Draw(const CameraEffect& effect, const Destination& destination);

private:
    void Copy(const Destination& source);

    Shader shader{"effect"};
    VertexArrayHandle layout;
    TextureHandle copy;
    FramebufferHandle framebuffer;
    glm::ivec2 size{0};
};

}  // namespace engine::gl
