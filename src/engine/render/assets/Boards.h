#pragma once

#include "engine/render/assets/Assets.h"

namespace engine {

/// The mesh with grain on all that is made of wood; itself, if nothing is. Whatever hangs together there is one board:
/// the `Uv` of its vertices is the place on it, in metres along and across the grain, and it has a shade of its own.
MeshPtr WithGrain(MeshPtr mesh, const std::vector<MaterialPtr>& materials);

}  // namespace engine
