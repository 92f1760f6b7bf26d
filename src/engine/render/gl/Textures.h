#pragma once

#include <unordered_map>

#include "engine/render/Texture.h"
#include "engine/render/gl/Handle.h"

namespace engine::gl {

/// The device's copies of the textures that are being drawn.
class Textures {
public:
    Textures();

    /// Makes it the shaders' picture, sending it first if it is new or changed. None stands for plain white.
    void Use(const Texture* texture, GLint beyondEdge = GL_CLAMP_TO_EDGE);
    /// Frees the copies whose texture is gone or has not been drawn for a while.
    void EndFrame();

private:
    struct Copy {
        TextureHandle Name;
        std::uint64_t Revision = 0;
        std::weak_ptr<void> Life;
        GLint BeyondEdge = 0;
        int IdleFrames = 0;
    };

    void Update(Copy& copy, const Texture& texture) const;

    float anisotropy = 1;
    Texture white{1, 1};
    std::unordered_map<std::uint64_t, Copy> copies;  ///< by identity
};

/// Sends a texture to the one that was bound last; pictures get their smaller levels.
void Upload(const Texture& texture);

}  // namespace engine::gl
