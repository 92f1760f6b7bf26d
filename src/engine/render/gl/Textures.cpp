#include "engine/render/gl/Textures.h"

namespace engine::gl {
namespace {

constexpr int LONGEST_IDLE_FRAMES = 1800;

/// Averages each four pixels. A software driver would build shaders of its own for this, in the middle of play.
Texture Halved(const Texture& large) {
    Texture small(std::max(large.Width() / 2, 1), std::max(large.Height() / 2, 1));
    const std::size_t row = large.Width() * 4, right = large.Width() > 1 ? 4 : 0, below = large.Height() > 1 ? row : 0;
    std::uint8_t* target = small.EditBytes().data();
    for (int y = 0; y < small.Height(); ++y) {
        for (int x = 0; x < small.Width(); ++x) {
            const std::uint8_t* source = &large.Bytes()[2 * y * row + 8 * x];
            for (int part = 0; part < 4; ++part, ++source)
                *target++ = (source[0] + source[right] + source[below] + source[below + right] + 2) / 4;
        }
    }
    return small;
}

void UploadLevels(const Texture& texture, int level) {
    glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, texture.Width(), texture.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 texture.Bytes().data());
    if (texture.Width() > 1 || texture.Height() > 1) UploadLevels(Halved(texture), level + 1);
}

}  // namespace

Textures::Textures() {
    white.SetPixel(0, 0, WHITE);
}

void Textures::Use(const Texture* texture) {
    if (!texture || texture->Bytes().empty()) texture = &white;
    Copy& copy = copies[texture->Revision().Identity()];
    copy.IdleFrames = 0;
    Bind(Unit::Picture, copy.Name);
    if (std::exchange(copy.Revision, texture->Revision().Number()) != texture->Revision().Number())
        Upload(*texture, GL_CLAMP_TO_EDGE);
}

void Textures::EndFrame() {
    for (auto& [identity, copy] : copies) ++copy.IdleFrames;
    std::erase_if(copies, [](const auto& entry) { return entry.second.IdleFrames > LONGEST_IDLE_FRAMES; });
}

void Upload(const Texture& texture, GLint beyondEdge) {
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    SetSampling(texture.IsDistanceField() ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR, GL_LINEAR, beyondEdge);
    if (texture.IsDistanceField())
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, texture.Width(), texture.Height(), 0, GL_RED, GL_UNSIGNED_BYTE,
                     texture.Bytes().data());
    else
        UploadLevels(texture, 0);
}

}  // namespace engine::gl
