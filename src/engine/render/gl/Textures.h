#pragma once

#include <unordered_map>
#include <vector>

#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "engine/render/gl/Handle.h"

namespace engine::gl {

/// The device's copies of the textures that are being drawn.
class Textures {
public:
    Textures();

    /// Makes it the shaders' picture, sending it first if it is new or changed. None stands for plain white.
    void Use(const Texture* texture, Wrappings wrappings = {});
    /// See `Graphics::Prepare`.
    bool Prepare(const Texture& texture);
    /// Frees the copies whose texture is gone or has not been drawn for a while.
    void EndFrame();

private:
    /// Of a picture that is sent in parts.
    struct Delivery {
        std::uint64_t Revision = 0;
        glm::ivec3 Shape{0};  ///< width, height, bytes a pixel
        int Level = 0, Row = 0;
    };
    struct Copy {
        TextureHandle Name;
        std::uint64_t Revision = 0;
        std::weak_ptr<void> Life;
        std::optional<engine::Wrappings> Wrappings;  ///< none while the device has others
        int IdleFrames = 0;
        std::optional<Delivery> InParts;
    };

    void Update(Copy& copy, const Texture& texture) const;
    /// What follows the last of a texture's pixels.
    void Complete(Copy& copy, const Texture& texture) const;
    void BeginDelivery(Copy& copy, const Texture& texture, const std::vector<const Texture*>& levels);

    float anisotropy = 1;
    Texture white{1, 1};
    std::unordered_map<std::uint64_t, Copy> copies;  ///< by identity
    /// Those of prepared pictures that are gone. Filling one again is quick; getting new memory may take a whole frame.
    std::vector<Copy> spares;
    int preparedBytes = 0;  ///< in this frame
    int framesSincePreparing = 0;
};

/// Sends a texture to the one that was bound last; pictures get their smaller levels.
void Upload(const Texture& texture);

}  // namespace engine::gl
