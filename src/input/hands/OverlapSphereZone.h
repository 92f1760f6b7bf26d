#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Collider;
}

namespace game {

class Selectable;
class SelectableArea;

/// A ball on a hand that finds the hit areas which it touches. Of several, the nearest counts.
class OverlapSphereZone : public engine::Component {
public:
    float Radius = 0;

    /// Of a holdable that hands may take.
    engine::GameObject* GetFloatingHoldableGO() const;
    /// One that is no holdable.
    Selectable* GetSelectable() const;
    bool HasInteraction() const { return GetSelectable(); }

private:
    Selectable* Nearest(bool (*counts)(const SelectableArea&)) const;

    mutable std::vector<engine::Collider*> hitColliders;  ///< of one query; kept only for its memory

    BOOST_DESCRIBE_CLASS(OverlapSphereZone, (engine::Component), (Radius), (), ())
};

}  // namespace game
