#pragma once

#include <memory>

#include "engine/data/TypeOf.h"

// What is drawn is shared between objects and lives for as long as anybody holds it. A described field of one of these
// types is written in content as docs/drawing.md tells.

namespace engine {

class Material;
class Mesh;
class Texture;

using MaterialPtr = std::shared_ptr<Material>;
using MeshPtr = std::shared_ptr<Mesh>;
using TexturePtr = std::shared_ptr<Texture>;

ENGINE_JSON_FORM(MaterialPtr);  // a name, or the keys of a material file
ENGINE_JSON_FORM(MeshPtr);      // "timer.glb#Case", or a recipe such as {"box": [1, 2, 3]}
ENGINE_JSON_FORM(TexturePtr);   // the path of a picture below content/

}  // namespace engine
