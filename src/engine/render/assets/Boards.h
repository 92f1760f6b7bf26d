#pragma once

#include "engine/render/assets/Mesh.h"

namespace engine {

/// Makes boards of a submesh's vertices: whatever hangs together is one. Their `Uv` is then the place on the board, in
/// metres along and across its grain, and each board gets a shade of its own.
void LayGrain(std::vector<Vertex>& vertices, const Mesh::Indices& corners);

}  // namespace engine
