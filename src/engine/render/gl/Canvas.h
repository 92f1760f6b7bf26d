#pragma once

#include "engine/render/assets/Texture.h"
#include "engine/render/gl/Handle.h"

namespace engine::gl {

/// Colour and depth to draw into, off screen.
class Canvas {
public:
    /// Of 0 samples, it is only there for another to be resolved into, and has no depth.
    Canvas(glm::ivec2 size, int samples);

    bool Fits(glm::ivec2 wantedSize, int wantedSamples) const { return size == wantedSize && samples == wantedSamples; }
    GLuint Framebuffer() const { return framebuffer; }

    /// Averages its samples into another framebuffer of the same size, which is then bound.
    void ResolveInto(GLuint target) const;
    // For a canvas that is not smoothed.
    /// Covers another framebuffer, which is then bound, with as much of its middle as has that shape.
    void Cover(GLuint target, glm::ivec2 targetSize) const;
    Texture Read() const;

private:
    glm::ivec2 size;
    int samples;
    RenderbufferHandle colour, depth;
    FramebufferHandle framebuffer;
};

}  // namespace engine::gl
