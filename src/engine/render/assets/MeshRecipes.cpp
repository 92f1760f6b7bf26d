#include "engine/render/assets/MeshRecipes.h"

#include <algorithm>
#include <cmath>

#include "engine/render/assets/Mesh.h"

namespace engine::MeshRecipes {
namespace {

constexpr float QUARTER_TURN = glm::half_pi<float>();
constexpr int CORNER_STEPS = 6;
constexpr int BEVEL_STEPS = 2;

/// Light is reckoned by vertex at the lower quality levels, so a large face needs more than its corners.
int CellsAlong(float length) {
    constexpr float LONGEST_SINGLE_CELL = 1, CELL = 0.25f, MOST = 24;
    return length <= LONGEST_SINGLE_CELL ? 1 : static_cast<int>(std::min(MOST, length / CELL));
}

/// Paper is lit by vertex at every level, and looked at closely.
int CellsAlongQuad(float length) {
    constexpr float CELL = 0.03f, MOST = 10;
    return std::max(CellsAlong(length), static_cast<int>(std::min(MOST, length / CELL)));
}

/// Adds a sheet of columns by rows of cells; seen from its front, columns run to the right and rows down.
template <class VertexAt>
void AddSheet(Mesh& mesh, int columns, int rows, VertexAt vertexAt) {
    std::vector<Vertex>& vertices = mesh.EditVertices();
    mesh.EditSubmeshes().resize(1);
    Mesh::Indices& indices = mesh.EditSubmeshes().front();
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            const auto here = static_cast<std::uint32_t>(vertices.size()), above = here - columns - 1;
            vertices.push_back(vertexAt(column, row));
            if (row > 0 && column > 0)
                indices.insert(indices.end(), {above - 1, above, here, above - 1, here, here - 1});
        }
    }
}

void AddFace(Mesh& mesh, Vec3 middle, Vec3 right, Vec3 up, int (*cellsAlong)(float) = CellsAlong) {
    const int columns = cellsAlong(glm::length(right)), rows = cellsAlong(glm::length(up));
    const Vec3 normal = Normalized(glm::cross(Normalized(up), Normalized(right)));
    AddSheet(mesh, columns, rows, [&](int column, int row) {
        const Vec2 uv = Vec2(column, row) / Vec2(columns, rows);
        return Vertex{middle + right * (uv.x - 0.5f) + up * (0.5f - uv.y), normal, uv};
    });
}

/// One level of a rounded solid: how far it reaches out from the corners' centres, and where its surface faces.
struct Ring {
    float Reach, Height;
    Vec2 Facing;  ///< outwards, upwards
    bool IsAxis = false;
};

MeshPtr Rounded(Vec3 size, float radius, float bevel, int cornerSteps, int bevelSteps) {
    const Vec3 half = size * 0.5f;
    radius = std::min({std::max(radius, bevel), half.x, half.z});
    bevel = std::min({bevel, radius, half.y});
    if (bevel == 0) bevelSteps = 1;

    std::vector<Ring> rings{{0, half.y, {0, 1}, true}};
    for (const int side : {1, -1}) {
        for (int step = 0; step <= bevelSteps; ++step) {
            const float angle = QUARTER_TURN * (static_cast<float>(step) / bevelSteps + (side < 0));
            const Vec2 facing(std::sin(angle), std::cos(angle));
            rings.push_back({radius - bevel + bevel * facing.x, side * (half.y - bevel) + bevel * facing.y, facing});
        }
    }
    rings.push_back({0, -half.y, {0, -1}, true});

    const auto mesh = std::make_shared<Mesh>();
    const int around = 4 * (cornerSteps + 1);
    AddSheet(*mesh, around, static_cast<int>(rings.size()) - 1, [&](int column, int row) {
        const int corner = column % around / (cornerSteps + 1), step = column % (cornerSteps + 1);
        const float angle = QUARTER_TURN * (corner + static_cast<float>(step) / cornerSteps);
        const Vec3 outwards(std::cos(angle), 0, std::sin(angle));
        const Vec3 centre = (half - radius) * Vec3(corner == 0 || corner == 3 ? 1 : -1, 0, corner < 2 ? 1 : -1);
        const Ring& ring = rings[row];
        const Vec3 position = (ring.IsAxis ? Vec3(0) : centre + outwards * ring.Reach) + UP * ring.Height;
        return Vertex{position, outwards * ring.Facing.x + UP * ring.Facing.y,
                      Vec2(0.5f + position.x / size.x, 0.5f - position.z / size.z)};
    });
    return mesh;
}

}  // namespace

MeshPtr Box(Vec3 size, float bevel) {
    if (bevel > 0) return Rounded(size, bevel, bevel, BEVEL_STEPS, BEVEL_STEPS);
    const auto mesh = std::make_shared<Mesh>();
    for (const Vec3 normal : {RIGHT, -RIGHT, UP, -UP, FORWARD, -FORWARD}) {
        const Vec3 up = normal.y == 0 ? UP : FORWARD;
        AddFace(*mesh, normal * size * 0.5f, glm::cross(normal, up) * size, up * size);
    }
    return mesh;
}

MeshPtr Plate(Vec3 size, float cornerRadius, float bevel) {
    return Rounded(size, cornerRadius, bevel, CORNER_STEPS, BEVEL_STEPS);
}

MeshPtr Cylinder(float radius, float height, float bevel) {
    return Plate({2 * radius, height, 2 * radius}, radius, bevel);
}

MeshPtr Sphere(float radius) {
    return Rounded(Vec3(2 * radius), radius, radius, CORNER_STEPS, CORNER_STEPS);
}

MeshPtr Quad(Vec2 size) {
    const auto mesh = std::make_shared<Mesh>();
    AddFace(*mesh, Vec3(0), RIGHT * size.x, UP * size.y, CellsAlongQuad);
    return mesh;
}

}  // namespace engine::MeshRecipes
