#pragma once

#include "engine/render/assets/Assets.h"

/// Plain shapes that need no model, each round its own middle. Edges are rounded by the bevel, in metres.
namespace engine::MeshRecipes {

MeshPtr Box(Vec3 size, float bevel = 0);
/// A box whose outline, seen along y, has round corners.
MeshPtr Plate(Vec3 size, float cornerRadius, float bevel = 0);
/// Stands along y.
MeshPtr Cylinder(float radius, float height, float bevel = 0);
MeshPtr Sphere(float radius);
/// Stands in x and y and is seen by who looks along z, with its texture upright.
MeshPtr Quad(Vec2 size);

}  // namespace engine::MeshRecipes
