#include "engine/render/gl/Textures.h"

#include <malloc.h>

namespace engine::gl {
namespace {

constexpr int LONGEST_IDLE_FRAMES = 1800;
constexpr int PREPARED_BYTES_PER_FRAME = 1 << 20;
/// Frames that spares outlast the last picture that was prepared.
constexpr int SPARE_FRAMES = 30;
constexpr float MOST_ANISOTROPY = 8;
/// By `Wrapping`.
constexpr GLint BEYOND_EDGE[] = {GL_CLAMP_TO_EDGE, GL_REPEAT, GL_MIRRORED_REPEAT};

/// 1 is none: more would cost a software driver time for every pixel.
float UsableAnisotropy() {
    if (IsSoftwareDriver() || !epoxy_has_gl_extension("GL_EXT_texture_filter_anisotropic")) return 1;
    float most = 1;
    glGetFloatv(GL_MAX_TEXTURE_MAX_ANISOTROPY_EXT, &most);
    return std::min(most, MOST_ANISOTROPY);
}

GLenum ChannelsOf(const Texture& texture) {
    return texture.BytesPerPixel() == 4 ? GL_RGBA : GL_RED;
}

/// Without pixels it only makes room.
void DefineLevel(const Texture& texture, int level, const std::uint8_t* pixels) {
    glTexImage2D(GL_TEXTURE_2D, level, ChannelsOf(texture) == GL_RGBA ? GL_RGBA8 : GL_R8, texture.Width(),
                 texture.Height(), 0, ChannelsOf(texture), GL_UNSIGNED_BYTE, pixels);
}

void UploadLevel(const Texture& texture, int level) {
    DefineLevel(texture, level, texture.Bytes().data());
}

void UploadRows(const Texture& texture, int level, Texture::Rows rows) {
    glTexSubImage2D(GL_TEXTURE_2D, level, 0, rows.First, texture.Width(), rows.Count, ChannelsOf(texture),
                    GL_UNSIGNED_BYTE, &texture.Bytes()[rows.First * texture.Width() * texture.BytesPerPixel()]);
}

/// Comes before the pixels: a driver that is not told of the smaller levels makes room twice.
void SetFormat(const Texture& texture) {
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const bool isGrey = texture.BytesPerPixel() == 1 && !texture.IsDistanceField();
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_G, isGrey ? GL_RED : GL_GREEN);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, isGrey ? GL_RED : GL_BLUE);
    if (!texture.IsDistanceField()) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
}

/// Those that the device can hold.
std::vector<const Texture*> PreparedLevelsOf(const Texture& texture) {
    std::vector<const Texture*> levels;
    for (const Texture* level = &texture; level; level = level->NextLevel().get())
        if (std::max(level->Width(), level->Height()) <= Texture::LongestSide) levels.push_back(level);
    return levels;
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

void Textures::Use(const Texture* texture, Wrappings wrappings) {
    if (!texture || texture->Bytes().empty()) texture = &white;
    Copy& copy = copies[texture->Revision().Identity()];
    copy.IdleFrames = 0;
    Bind(Unit::Picture, copy.Name);
    if (copy.Revision != texture->Revision().Number()) Update(copy, *texture);
    if (std::exchange(copy.Wrappings, wrappings) == wrappings) return;
    const auto [across, down] = wrappings;
    SetSampling(texture->IsDistanceField() ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR, GL_LINEAR,
                BEYOND_EDGE[static_cast<int>(across)]);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, BEYOND_EDGE[static_cast<int>(down)]);
}

void Textures::Update(Copy& copy, const Texture& texture) const {
    const auto rows = texture.IsDistanceField() ? texture.RowsChangedSince(copy.Revision) : std::nullopt;
    if (rows) {
        copy.Revision = texture.Revision().Number();
        return UploadRows(texture, 0, *rows);
    }
    Upload(texture);
    copy.InParts.reset();
    Complete(copy, texture);
}

void Textures::Complete(Copy& copy, const Texture& texture) const {
    copy.Revision = texture.Revision().Number();
    copy.Life = texture.Revision().Life();
    copy.Wrappings.reset();
    if (anisotropy > 1)
        glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT, texture.IsDistanceField() ? 1 : anisotropy);
}

bool Textures::Prepare(const Texture& texture) {
    if (!texture.NextLevel()) return true;
    Copy& copy = copies[texture.Revision().Identity()];
    copy.IdleFrames = framesSincePreparing = 0;
    if (copy.Revision == texture.Revision().Number()) return true;
    if (preparedBytes >= PREPARED_BYTES_PER_FRAME) return false;

    const std::vector<const Texture*> levels = PreparedLevelsOf(texture);
    if (!copy.InParts || copy.InParts->Revision != texture.Revision().Number()) BeginDelivery(copy, texture, levels);
    Bind(Unit::Picture, copy.Name);
    for (Delivery& next = *copy.InParts; next.Level < std::ssize(levels);) {
        const Texture& level = *levels[next.Level];
        const int rowBytes = level.Width() * level.BytesPerPixel();
        const int rows = std::min((PREPARED_BYTES_PER_FRAME - preparedBytes) / rowBytes, level.Height() - next.Row);
        if (rows <= 0) return false;
        UploadRows(level, next.Level, {next.Row, rows});
        preparedBytes += rows * rowBytes;
        next.Row = (next.Row + rows) % level.Height();
        if (next.Row == 0) ++next.Level;
    }
    Complete(copy, texture);
    return true;
}

void Textures::BeginDelivery(Copy& copy, const Texture& texture, const std::vector<const Texture*>& levels) {
    const glm::ivec3 shape(texture.Width(), texture.Height(), texture.BytesPerPixel());
    std::erase_if(spares, [&](const Copy& spare) { return spare.InParts->Shape != shape; });
    const bool hasSpare = !spares.empty();
    if (hasSpare) {
        copy.Name = std::move(spares.back().Name);
        spares.pop_back();
    }
    copy.InParts = Delivery{texture.Revision().Number(), shape};
    copy.Life = texture.Revision().Life();
    Bind(Unit::Picture, copy.Name);
    SetFormat(texture);
    if (hasSpare) return;
    for (int level = 0; level < std::ssize(levels); ++level) DefineLevel(*levels[level], level, nullptr);
    preparedBytes = PREPARED_BYTES_PER_FRAME;  // that was enough for one frame
}

void Textures::EndFrame() {
    preparedBytes = 0;
    std::size_t freed = 0;
    for (auto entry = copies.begin(); entry != copies.end();) {
        Copy& copy = entry->second;
        if (!copy.Life.expired() && ++copy.IdleFrames <= LONGEST_IDLE_FRAMES) {
            ++entry;
            continue;
        }
        if (copy.InParts)
            spares.push_back(std::move(copy));
        else
            ++freed;
        entry = copies.erase(entry);
    }
    const bool dropsSpares = !spares.empty() && ++framesSincePreparing > SPARE_FRAMES;
    if (dropsSpares) spares.clear();
    // Several go together when a scene or a book is left. The allocator would keep their memory from the system.
    if (freed > 2 || dropsSpares) malloc_trim(0);
}

void Upload(const Texture& texture) {
    SetFormat(texture);
    if (texture.IsDistanceField())
        UploadLevel(texture, 0);
    else
        UploadLevels(texture, 0);
}

}  // namespace engine::gl
