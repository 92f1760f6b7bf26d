#include "engine/render/gl/ShadowMaps.h"

namespace engine::gl {

ShadowMaps::ShadowMaps(int size) : size(size) {
    Use();
    glTexImage3D(GL_TEXTURE_2D_ARRAY, 0, GL_DEPTH_COMPONENT16, size, size, COUNT, 0, GL_DEPTH_COMPONENT,
                 GL_UNSIGNED_SHORT, nullptr);
    SetSampling(GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE, GL_TEXTURE_2D_ARRAY);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    for (int map = 0; map < COUNT; ++map) {
        const GLenum none = GL_NONE;
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffers[map]);
        glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, texture, 0, map);
        glDrawBuffers(1, &none);
        glReadBuffer(none);
    }
}

void ShadowMaps::BeginDrawing(int map) const {
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffers[map]);
    glViewport(0, 0, size, size);
    glClear(GL_DEPTH_BUFFER_BIT);
}

}  // namespace engine::gl
