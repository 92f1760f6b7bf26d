#pragma once

#include "engine/render/DrawList.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"

namespace engine {

class Sight;

/// Turns all the soft glows of one picture into one mesh.
class Glows {
public:
    Glows();

    void Clear() { gathered.Clear(); }
    void Add(const DrawGlow& glow, const Sight& sight);
    /// Adds the halo round a lamp's surface, which fills this box.
    void AddHalo(const DrawItem& item, const Bounds& box, const Sight& sight);

    bool IsEmpty() const { return gathered.Vertices().empty(); }
    /// Its mesh counts as changed only when the glows differ from the last picture's.
    DrawItem Item();

private:
    Mesh gathered, shown;
    Material material;
};

}  // namespace engine
