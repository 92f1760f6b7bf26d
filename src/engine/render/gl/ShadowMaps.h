#pragma once

#include "engine/render/gl/Handle.h"

namespace engine::gl {

/// The key light's depth pictures, as the layers of one texture.
class ShadowMaps {
public:
    /// One for the key's whole cone, and a finer one for the focus.
    static constexpr int COUNT = 2;

    explicit ShadowMaps(int size);

    int Size() const { return size; }
    /// Makes them the ones that the shaders read.
    void Use() const { Bind(Unit::ShadowMap, texture, GL_TEXTURE_2D_ARRAY); }
    /// Clears one, and makes it what is drawn into.
    void BeginDrawing(int map) const;

private:
    int size;
    TextureHandle texture;
    FramebufferHandle framebuffers[COUNT];
};

}  // namespace engine::gl
