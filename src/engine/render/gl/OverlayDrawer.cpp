#include "engine/render/gl/OverlayDrawer.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine::gl {

OverlayDrawer::OverlayDrawer(Textures& textures, DrawStatistics& statistics)
    : textures(textures), statistics(statistics) {
    constexpr int SIZE = sizeof(OverlayVertex);
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    SetAttribute(0, 2, GL_FLOAT, false, SIZE, offsetof(OverlayVertex, Position));
    SetAttribute(1, 2, GL_FLOAT, false, SIZE, offsetof(OverlayVertex, Uv));
    SetAttribute(2, 4, GL_FLOAT, false, SIZE, offsetof(OverlayVertex, Colour));
}

void OverlayDrawer::Draw(const Overlay& overlay, const Destination& destination) {
    Draw(overlay, glm::ortho(0.0f, overlay.Size().x, 0.0f, overlay.Size().y), destination,
         /*clips=*/overlay.Size() == Vec2(destination.Size));
}

void OverlayDrawer::Draw(const Overlay& overlay, const Mat4& toScreen, const Destination& destination, bool clips) {
    if (overlay.Batches().empty()) return;
    glBindFramebuffer(GL_FRAMEBUFFER, destination.Framebuffer);
    glViewport(destination.Corner.x, destination.Corner.y, destination.Size.x, destination.Size.y);
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (clips) glEnable(GL_SCISSOR_TEST);
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, std::span(overlay.Vertices()).size_bytes(), overlay.Vertices().data(),
                 GL_STREAM_DRAW);
    shader.Use();
    shader.Set("toScreen", toScreen);

    for (const Overlay::Batch& batch : overlay.Batches()) {
        const Rect clip = batch.Clip.value_or(Rect{Vec2(0), overlay.Size()});
        const glm::ivec2 corner = glm::round(clip.Position);
        const glm::ivec2 size = glm::max(glm::ivec2(glm::round(clip.Max())) - corner, 0);
        glScissor(destination.Corner.x + corner.x, destination.Corner.y + corner.y, size.x, size.y);
        textures.Use(batch.Texture);
        shader.Set("isDistanceField", batch.Texture && batch.Texture->IsDistanceField());
        glDrawArrays(GL_TRIANGLES, batch.First, batch.Count);
        ++statistics.DrawCalls;
        statistics.Triangles += static_cast<int>(batch.Count / 3);
    }
    glDisable(GL_SCISSOR_TEST);
}

}  // namespace engine::gl
