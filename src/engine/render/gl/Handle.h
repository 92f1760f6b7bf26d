#pragma once

#include <epoxy/gl.h>

#include <utility>

namespace engine::gl {

/// Owns one OpenGL object. The functions are given by address, since they are only looked up when first called.
template <auto* MAKE, auto* FREE>
class Handle {
public:
    Handle() { (*MAKE)(1, &name); }
    Handle(Handle&& other) noexcept : name(std::exchange(other.name, 0)) {}
    Handle& operator=(Handle&& other) noexcept {
        std::swap(name, other.name);
        return *this;
    }
    ~Handle() { (*FREE)(1, &name); }

    operator GLuint() const { return name; }

private:
    GLuint name = 0;
};

using BufferHandle = Handle<&glGenBuffers, &glDeleteBuffers>;
using FramebufferHandle = Handle<&glGenFramebuffers, &glDeleteFramebuffers>;
using RenderbufferHandle = Handle<&glGenRenderbuffers, &glDeleteRenderbuffers>;
using TextureHandle = Handle<&glGenTextures, &glDeleteTextures>;
using VertexArrayHandle = Handle<&glGenVertexArrays, &glDeleteVertexArrays>;

/// Whether the processor does the work of a graphics card.
bool IsSoftwareDriver();

/// Each sampler of the shaders has a texture unit to itself.
enum class Unit { Picture, Items, ShadowMap, Grain };

inline void Bind(Unit unit, GLuint texture, GLenum kind = GL_TEXTURE_2D) {
    glActiveTexture(GL_TEXTURE0 + static_cast<int>(unit));
    glBindTexture(kind, texture);
}

/// For the texture that was bound last.
inline void SetSampling(GLint whenSmaller, GLint whenLarger, GLint beyondEdge, GLenum kind = GL_TEXTURE_2D) {
    glTexParameteri(kind, GL_TEXTURE_MIN_FILTER, whenSmaller);
    glTexParameteri(kind, GL_TEXTURE_MAG_FILTER, whenLarger);
    glTexParameteri(kind, GL_TEXTURE_WRAP_S, beyondEdge);
    glTexParameteri(kind, GL_TEXTURE_WRAP_T, beyondEdge);
}

inline void SetAttribute(GLuint location, int parts, GLenum type, bool isFraction, int stride, std::size_t offset) {
    glEnableVertexAttribArray(location);
    glVertexAttribPointer(location, parts, type, isFraction, stride, reinterpret_cast<const void*>(offset));
}

}  // namespace engine::gl
