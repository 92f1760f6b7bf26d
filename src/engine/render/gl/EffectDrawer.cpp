/*
 * Copies a camera's area of a framebuffer into a texture with mip levels, then draws it back over
 * the same area with one triangle. Copy also sets the size that Draw uses for its viewport and
 * blur.
 */
#include "engine/render/gl/EffectDrawer.h"

#include "engine/data/TypeOf.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(CameraEffect);

namespace gl {

/// The reach of a full blur, as a share of the picture's height.
constexpr float BLUR_RADIUS = 0.008f;

void EffectDrawer::Draw(const CameraEffect& effect, const Destination& destination) {
    Copy(destination);
    // Copy leaves its own framebuffer bound for drawing, so the destination must be bound again.
    glBindFramebuffer(GL_FRAMEBUFFER, destination.Framebuffer);
    glViewport(destination.Corner.x, destination.Corner.y, size.x, size.y);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    glBindVertexArray(layout);
    shader.Use();
    shader.Set("greyscale", effect.Greyscale);
    shader.Set("rampOffset", effect.RampOffset);
    // In pixels: a Blur of 1 on a picture 1000 high reaches 8.
    shader.Set("radius", effect.Blur * BLUR_RADIUS * size.y);
    const bool culls = glIsEnabled(GL_CULL_FACE);
    glDisable(GL_CULL_FACE);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    if (culls) glEnable(GL_CULL_FACE);
}

void EffectDrawer::Copy(const Destination& source) {
    Bind(Unit::Picture, copy);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
    // Storage is made anew only when the size changes.
    if (std::exchange(size, source.Size) != source.Size) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        SetSampling(GL_LINEAR_MIPMAP_NEAREST, GL_LINEAR, GL_CLAMP_TO_EDGE);
        glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, copy, 0);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source.Framebuffer);
    const glm::ivec2 from = source.Corner, to = from + size;
    glBlitFramebuffer(from.x, from.y, to.x, to.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    // The smaller levels must follow each blit, or the blur would read an older picture.
    glGenerateMipmap(GL_TEXTURE_2D);
}

}  // namespace gl
}  // namespace engine
