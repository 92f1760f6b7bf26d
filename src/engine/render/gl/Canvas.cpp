/*
 * Draws off screen into renderbuffers and hands the result on, either to another framebuffer or as
 * a `Texture`. A canvas of several samples must first be resolved into one without; only that one
 * can be scaled by `Cover` or fetched by `Read`. The methods change the framebuffer bindings and
 * do not restore them.
 */
#include "engine/render/gl/Canvas.h"

#include <fmt/format.h>

#include <algorithm>

namespace engine::gl {

Canvas::Canvas(glm::ivec2 size, int samples) : size(size), samples(samples) {
    GLint mostSamples = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &mostSamples);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    const auto attach = [&](GLuint buffer, GLenum format, GLenum place) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        // Both 0 and 1 give plain storage. More are capped at what the device can do, while
        // `samples` keeps the number asked for, so `Fits` still matches.
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? std::min(samples, mostSamples) : 0, format,
                                         size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(colour, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    if (samples > 0) attach(depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw std::runtime_error(fmt::format("The graphics device cannot draw a picture of {0} x {1}", size.x, size.y));
}

void Canvas::ResolveInto(GLuint target) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
}

void Canvas::Cover(GLuint target, glm::ivec2 targetSize) const {
    const Vec2 scales = Vec2(size) / Vec2(targetSize);
    // The smaller scale keeps the cut inside the canvas. For 1000 x 1000 onto 1600 x 900 it is
    // 0.625, which takes rows 218 to 782 at full width.
    const glm::ivec2 from = (Vec2(size) - Vec2(targetSize) * std::min(scales.x, scales.y)) / 2.0f, to = size - from;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target);
    glBlitFramebuffer(from.x, from.y, to.x, to.y, 0, 0, targetSize.x, targetSize.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
}

Texture Canvas::Read() const {
    Texture picture(size.x, size.y);
    const std::span<std::uint8_t> bytes = picture.EditBytes();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, bytes.data());

    const std::size_t rowSize = bytes.size() / size.y;
    const auto row = [&](int y) { return bytes.subspan(y * rowSize, rowSize); };
    // OpenGL delivers the bottom row first, but a `Texture` starts at the top. The middle row of
    // an odd height stays put.
    for (int y = 0; y < size.y / 2; ++y) std::ranges::swap_ranges(row(y), row(size.y - 1 - y));
    return picture;
}

}  // namespace engine::gl
