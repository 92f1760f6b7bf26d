#pragma once

#include <optional>
#include <span>
#include <unordered_map>

#include "engine/render/gl/Handle.h"
#include "engine/render/gl/Shape.h"

namespace engine::gl {

/// What the shaders know of one item; item.glsl has the same layout.
struct ItemRow {
    enum Flag {
        UNLIT = 1,
        ADDITIVE = 2,
        SCANLINE = 4,
        ON_TOP = 8,
        DISTANCE_FIELD = 16,
        OPAQUE = 32,
        TWO_SIDED = 64,
        IN_FOCUS = 128,
        PATTERN = 256,
        WOOD = 512,
    };

    glm::mat3x4 MatrixRows;
    Vec4 Colour;
    Vec3 Glow;
    float Wears, Roughness, Metalness, Outline, Flags;

    bool operator==(const ItemRow&) const = default;
};

/// All vertices that are drawn, in one buffer, so that any items can share a draw call. A shape has a copy there for
/// each time that it shows in one picture, and each copy's vertices name a slot in the table of items, which is
/// written anew for every picture. Nothing is freed piece by piece: when most of the pool lies unused, it starts over.
class GeometryPool {
public:
    struct Copy {
        std::uint32_t FirstVertex = 0, Capacity = 0, Slot = 0;
        std::uint64_t Revision = 0;
    };
    struct Entry {
        gl::Shape Shape;
        std::uint64_t Revision = 0;
        std::vector<Copy> Copies;
        std::size_t CopiesTaken = 0;
        std::uint64_t TakenInPicture = 0;
    };

    GeometryPool();

    /// Makes all copies free to be taken again, and forgets every entry if most of the pool is no longer drawn.
    void BeginPicture();
    /// Good until the next picture begins.
    Entry& EntryOf(const Mesh& mesh, int submesh);
    /// A copy that no other item of this picture has.
    Copy Take(Entry& entry, const Mesh& mesh, const ItemRow& row);

    /// Sends the table, and the corners that the draw calls of this picture will count into.
    void Send(std::span<const std::uint32_t> corners);
    void Draw(std::size_t firstCorner, std::size_t cornerCount) const;

private:
    void Reserve(std::size_t count);
    void Write(const Copy& copy, const Shape& shape, const Mesh& mesh) const;

    VertexArrayHandle layout;
    BufferHandle vertexBuffer, cornerBuffer;
    TextureHandle table;
    std::size_t vertexCapacity = 0, vertexCount = 0, tableHeight = 0;
    std::vector<ItemRow> rows;
    std::size_t slotCount = 0;
    std::unordered_map<std::uint64_t, std::vector<Entry>> entries;  ///< by the mesh's identity, then by submesh
    std::uint64_t picture = 0;
    std::size_t verticesTaken = 0, slotsTaken = 0;  ///< in this picture
    std::size_t mostVertices = 0, mostSlots = 0;    ///< in any picture since it started over
};

}  // namespace engine::gl
