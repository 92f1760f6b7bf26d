#include "engine/render/gl/Textures.h"

#include <malloc.h>

namespace engine::gl {
namespace {

constexpr int LONGEST_IDLE_FRAMES = 1800;
constexpr float MOST_ANISOTROPY = 8;

/// A software driver would take several times as long for every pixel of a picture.
float UsableAnisotropy() {
    if (IsSoftwareDriver() || !epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic")) return 1;
    float most = 1;
    glGetFloatv(GL_MAX_TEXTURE_MAX_ANISOTROPY_EXT, &most);
    return std::min(most, MOST_ANISOTROPY);
}

void UploadLevel(const Texture& texture, int level) {
    const bool hasColour = texture.BytesPerPixel() == 4;
    glTexImage2D(GL_TEXTURE_2D, level, hasColour ? GL_RGBA8 : GL_R8, texture.Width(), texture.Height(), 0,
                 hasColour ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE, texture.Bytes().data());
}

/// The levels are our own: a software driver would build shaders for them, in the middle of play.
void UploadLevels(const Texture& texture, int level) {
    const int side = std::max(texture.Width(), texture.Height());
    if (side <= Texture::LongestSide) UploadLevel(texture, level++);
    if (side > 1) UploadLevels(*(texture.NextLevel() ? texture.NextLevel() : texture.Halved()), level);
}

}  // namespace

Textures::Textures() : anisotropy(UsableAnisotropy()) {
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &Texture::LongestSide);
    white.SetPixel(0, 0, WHITE);
}

void Textures::Use(const Texture* texture, GLint beyondEdge) {
    if (!texture || texture->Bytes().empty()) texture = &white;
    Copy& copy = copies[texture->Revision().Identity()];
    copy.IdleFrames = 0;
    Bind(Unit::Picture, copy.Name);
    if (copy.Revision != texture->Revision().Number()) Update(copy, *texture);
    if (std::exchange(copy.BeyondEdge, beyondEdge) != beyondEdge)
        SetSampling(texture->IsDistanceField() ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR, GL_LINEAR, beyondEdge);
}

void Textures::Update(Copy& copy, const Texture& texture) const {
    const auto rows = texture.IsDistanceField() ? texture.RowsChangedSince(copy.Revision) : std::nullopt;
    copy.Revision = texture.Revision().Number();
    if (rows) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, rows->First, texture.Width(), rows->Count, GL_RED, GL_UNSIGNED_BYTE,
                        &texture.Bytes()[rows->First * texture.Width()]);
        return;
    }
    Upload(texture);
    copy.Life = texture.Revision().Life();
    copy.BeyondEdge = 0;
    if (anisotropy > 1)
        glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT, texture.IsDistanceField() ? 1 : anisotropy);
}

void Textures::EndFrame() {
    for (auto& [identity, copy] : copies) ++copy.IdleFrames;
    const std::size_t freed = std::erase_if(copies, [](const auto& entry) {
        return entry.second.Life.expired() || entry.second.IdleFrames > LONGEST_IDLE_FRAMES;
    });
    // Several go together when a scene or a book is left. The allocator would keep their memory from the system.
    if (freed > 2) malloc_trim(0);
}

void Upload(const Texture& texture) {
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const bool isGrey = texture.BytesPerPixel() == 1 && !texture.IsDistanceField();
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_G, isGrey ? GL_RED : GL_GREEN);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, isGrey ? GL_RED : GL_BLUE);
    if (texture.IsDistanceField())
        UploadLevel(texture, 0);
    else
        UploadLevels(texture, 0);
}

}  // namespace engine::gl
