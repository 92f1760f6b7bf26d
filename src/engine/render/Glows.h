#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace engine {

class Sight;

/// Turns all the soft glows of one picture into one mesh.
class Glows {
public:
    Glows();

    void Clear() { mesh.Clear(); }
    void Add(const DrawGlow& glow, const Sight& sight);
    /// Adds the halo round a lamp's surface, which fills this box.
    void AddHalo(const DrawItem& item, const Bounds& box, const Sight& sight);

    bool IsEmpty() const { return mesh.Vertices().empty(); }
    DrawItem Item() const { return {&mesh, 0, &material}; }

private:
    Mesh mesh;
    Material material;
};

}  // namespace engine
