#pragma once

#include <vector>

#include "engine/render/assets/Mesh.h"

namespace engine {
class GameObject;
}

// The geometry of highlights.

namespace game {

/// From the space of one object to that of another near it. Made of local poses, so it holds at any world scale.
engine::Mat4 PoseWithin(const engine::GameObject& object, const engine::GameObject& space);

/// Adds the mesh, moved by the matrix, with one normal for each place, so that it can be blown up without cracks.
/// Loose pieces that are small beside a line of this width, such as the strands of a cut wire, are left out.
void AddShell(engine::Mesh& shell, const engine::Mesh& mesh, const engine::Mat4& matrix, float width);

/// A glowing line round the points as they are seen along y, at the height of their widest part.
engine::Mesh RimAround(const std::vector<engine::Vec3>& points, float width);

/// The same line round the points as they are seen from the eye, in front of them all.
engine::Mesh ContourAround(const std::vector<engine::Vec3>& points, engine::Vec3 eye, float width);

/// The few of the points that matter for a contour from any side.
std::vector<engine::Vec3> OutermostOf(const std::vector<engine::Vec3>& points);

}  // namespace game
