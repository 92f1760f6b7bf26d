/*
 * Keeps packed vertices in one growing buffer and a row for each item in a texture. In each
 * picture BeginPicture comes first, then EntryOf and Take for the items, then Send, and Draw last.
 * A copy keeps its slot and its vertices from picture to picture and is written again only when
 * its mesh has a new revision, while its row is set at every Take.
 */
#include "engine/render/gl/GeometryPool.h"

#include <bit>

#include "engine/render/assets/Mesh.h"

namespace engine::gl {
namespace {

constexpr std::size_t SLOTS_IN_ROW = 128;
// An ItemRow is 24 floats, or 6 texels, so 128 slots make a row of 768.
constexpr int TEXELS_IN_ROW = SLOTS_IN_ROW * sizeof(ItemRow) / sizeof(Vec4);
constexpr std::size_t FIRST_VERTICES = 16'384;
/// So much may lie unused before the pool starts over.
constexpr std::size_t SPARE_VERTICES = 400'000;
constexpr std::size_t SPARE_SLOTS = 4096;

// Normals, paint and the open and edge values are stored as integers, which the attributes in
// Reserve turn back into fractions.
struct PoolVertex {
    Vec3 Position;
    glm::i16vec4 Normal;
    glm::u8vec4 Paint;
    Vec2 Uv;
    glm::u16vec2 OpenAndEdge;
    float Slot;
};

PoolVertex Pack(const Vertex& vertex, std::uint32_t slot) {
    const Vec4 paint(vertex.Colour.R, vertex.Colour.G, vertex.Colour.B, vertex.Colour.A);
    return {vertex.Position,
            glm::i16vec4(glm::clamp(vertex.Normal, -1.0f, 1.0f) * 32767.0f, 0),
            glm::u8vec4(glm::clamp(paint, 0.0f, 1.0f) * 255.0f + 0.5f),
            vertex.Uv,
            glm::u16vec2(glm::clamp(Vec2(vertex.Open, vertex.Edge), 0.0f, 1.0f) * 65535.0f),
            static_cast<float>(slot)};
}

}  // namespace

GeometryPool::GeometryPool() {
    Reserve(FIRST_VERTICES);
    Bind(Unit::Items, table);
    // The table has no mip levels, so the default filter, which expects them, would leave it
    // incomplete.
    SetSampling(GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE);
}

void GeometryPool::BeginPicture() {
    mostVertices = std::max(mostVertices, verticesTaken);
    mostSlots = std::max(mostSlots, slotsTaken);
    // If the busiest picture took 100,000 vertices, the pool starts over once it holds more than
    // 600,000. The last test catches meshes that were looked up but hardly ever taken.
    if (vertexCount > 2 * mostVertices + SPARE_VERTICES || slotCount > 2 * mostSlots + SPARE_SLOTS ||
        entries.size() > 2 * (slotCount + SPARE_SLOTS)) {
        entries.clear();
        vertexCount = slotCount = mostVertices = mostSlots = 0;
    }
    // The count is at least 1 before anything is taken, so the 0 of a new entry never matches it.
    ++picture;
    verticesTaken = slotsTaken = 0;
}

GeometryPool::Entry& GeometryPool::EntryOf(const Mesh& mesh, int submesh) {
    std::vector<Entry>& ofMesh = entries[mesh.Revision().Identity()];
    if (ofMesh.size() < mesh.Submeshes().size()) ofMesh.resize(mesh.Submeshes().size());
    Entry& entry = ofMesh[submesh];
    // A changed mesh gets a new shape but keeps its copies; Take sees their older revision and
    // writes them again.
    if (entry.Revision != mesh.Revision().Number()) {
        entry.Shape = Shape(mesh, submesh);
        entry.Revision = mesh.Revision().Number();
    }
    return entry;
}

GeometryPool::Copy GeometryPool::Take(Entry& entry, const Mesh& mesh, const ItemRow& row) {
    // Copies are freed here, at the entry's first use in a picture, which spares a walk through
    // all entries.
    if (std::exchange(entry.TakenInPicture, picture) != picture) entry.CopiesTaken = 0;
    if (entry.CopiesTaken == entry.Copies.size())
        entry.Copies.push_back({.Slot = static_cast<std::uint32_t>(slotCount++)});
    Copy& copy = entry.Copies[entry.CopiesTaken++];

    const auto needed = static_cast<std::uint32_t>(entry.Shape.Sources().size());
    if (copy.Capacity < needed) {
        // A copy first gets just what it needs; if it must grow from 100 to 130, it gets 256. Its
        // old place lies unused until the pool starts over.
        copy.Capacity = copy.Capacity == 0 ? needed : std::bit_ceil(needed);  // what grew once will grow again
        Reserve(vertexCount + copy.Capacity);
        copy.FirstVertex = static_cast<std::uint32_t>(std::exchange(vertexCount, vertexCount + copy.Capacity));
    }
    if (std::exchange(copy.Revision, entry.Revision) != entry.Revision) Write(copy, entry.Shape, mesh);

    // One step is enough, as a Take adds at most one slot. Whole table rows also let Send round
    // its height up without reading past the end.
    if (rows.size() < slotCount) rows.resize(rows.size() + SLOTS_IN_ROW);
    rows[copy.Slot] = row;
    verticesTaken += copy.Capacity;
    ++slotsTaken;
    return copy;
}

void GeometryPool::Send(std::span<const std::uint32_t> corners) {
    Bind(Unit::Items, table);
    if (tableHeight * SLOTS_IN_ROW < std::max(rows.size(), SPARE_SLOTS)) {
        // Heights are powers of two, from 32 on: 4224 slots fill 33 rows and get 64.
        tableHeight = std::bit_ceil(std::max(rows.size(), SPARE_SLOTS) / SLOTS_IN_ROW);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, TEXELS_IN_ROW, tableHeight, 0, GL_RGBA, GL_FLOAT, nullptr);
    }
    const std::size_t height = (slotCount + SLOTS_IN_ROW - 1) / SLOTS_IN_ROW;
    if (height > 0) glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, TEXELS_IN_ROW, height, GL_RGBA, GL_FLOAT, rows.data());

    // The corner buffer's binding is stored in the vertex array, so that must be bound first.
    glBindVertexArray(layout);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, cornerBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, corners.size_bytes(), corners.data(), GL_STREAM_DRAW);
}

// Nothing is bound here: the layout and corners must still be bound from Send, and at least one
// vertex must be taken.
void GeometryPool::Draw(std::size_t firstCorner, std::size_t cornerCount) const {
    glDrawRangeElements(GL_TRIANGLES, 0, vertexCount - 1, cornerCount, GL_UNSIGNED_INT,
                        reinterpret_cast<const void*>(firstCorner * sizeof(std::uint32_t)));
}

void GeometryPool::Reserve(std::size_t count) {
    if (count <= vertexCapacity) return;
    constexpr int SIZE = sizeof(PoolVertex);
    // At least doubling keeps copies of the whole buffer rare.
    vertexCapacity = std::max(count, 2 * vertexCapacity);
    // The old buffer lives until this function ends, long enough to be copied.
    const BufferHandle smaller = std::exchange(vertexBuffer, {});
    glBindVertexArray(layout);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, vertexCapacity * SIZE, nullptr, GL_DYNAMIC_DRAW);
    glBindBuffer(GL_COPY_READ_BUFFER, smaller);
    if (vertexCount > 0) {
        // By way of the program: a driver may lose what only the card has written.
        const void* old = glMapBufferRange(GL_COPY_READ_BUFFER, 0, vertexCount * SIZE, GL_MAP_READ_BIT);
        glBufferSubData(GL_ARRAY_BUFFER, 0, vertexCount * SIZE, old);
        glUnmapBuffer(GL_COPY_READ_BUFFER);
    }

    // Attributes remember the buffer that was bound when they were set, so a new buffer needs them
    // all set again.
    SetAttribute(0, 3, GL_FLOAT, false, SIZE, offsetof(PoolVertex, Position));
    SetAttribute(1, 4, GL_SHORT, true, SIZE, offsetof(PoolVertex, Normal));
    SetAttribute(2, 4, GL_UNSIGNED_BYTE, true, SIZE, offsetof(PoolVertex, Paint));
    SetAttribute(3, 2, GL_FLOAT, false, SIZE, offsetof(PoolVertex, Uv));
    SetAttribute(4, 2, GL_UNSIGNED_SHORT, true, SIZE, offsetof(PoolVertex, OpenAndEdge));
    SetAttribute(5, 1, GL_FLOAT, false, SIZE, offsetof(PoolVertex, Slot));
}

void GeometryPool::Write(const Copy& copy, const Shape& shape, const Mesh& mesh) const {
    std::vector<PoolVertex> packed;
    packed.reserve(shape.Sources().size());
    // The shape names its vertices by their place in the mesh; each gets the copy's slot to find
    // its row.
    for (const std::uint32_t source : shape.Sources()) packed.push_back(Pack(mesh.Vertices()[source], copy.Slot));
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferSubData(GL_ARRAY_BUFFER, copy.FirstVertex * sizeof(PoolVertex), packed.size() * sizeof(PoolVertex),
                    packed.data());
}

}  // namespace engine::gl
