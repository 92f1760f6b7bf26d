#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Collider;
}

namespace game {

class FloatingHoldable;
class Selectable;
class SelectableArea;

/// A ball on a hand that finds the hit areas which it touches. Of several, the nearest counts. In the air nothing stops
/// a hand, so one that goes a little way through a page still touches what it went through.
class OverlapSphereZone : public engine::Component {
public:
    float Radius = 0;

    /// Of a holdable that hands may take.
    engine::GameObject* GetFloatingHoldableGO() const;
    /// One that is no holdable.
    Selectable* GetSelectable() const;
    bool HasInteraction() const { return GetSelectable(); }

private:
    struct Touch {
        const SelectableArea* Area;
        const engine::Collider* Collider;
        engine::Vec3 Point;  ///< where the middle of the ball counts as being
    };

    std::vector<Touch> FindTouches(float reach) const;
    /// Takes the points of those behind a page up to it, or drops them if the ball has come from behind.
    void LiftToPages(std::vector<Touch>& touches) const;
    Selectable* Nearest(const std::vector<Touch>& touches) const;

    mutable std::vector<engine::Collider*> hitColliders;  ///< of one query; kept only for its memory
    /// The things with pages that the ball is near, and has come to from the front.
    mutable std::vector<engine::Ptr<FloatingHoldable>> reachedFromFront;
    mutable std::int64_t lastFrameAsked = 0;

    BOOST_DESCRIBE_CLASS(OverlapSphereZone, (engine::Component), (Radius), (), ())
};

}  // namespace game
