#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Collider;
class MeshRenderer;
struct Ray;
struct RaycastHit;
}  // namespace engine

namespace game {

class Selectable;

/// The trigger colliders through which pointers, gaze and hands hit a `Selectable`. Only the areas of the nodes that
/// can be selected right now are switched on.
class SelectableArea : public engine::Component {
public:
    engine::OptionalPtr<game::Selectable> Selectable;
    engine::OptionalPtrs<engine::Collider> Colliders;  ///< those of its own object are added at its creation
    /// For thin things whose areas overlap: the thing itself.
    engine::OptionalPtr<engine::MeshRenderer> Core;

    /// The area that a ray with these hits is aimed at: that of the node which shows there. Where only the surface
    /// between nodes shows, it is the first area of a node that stands on it. Among areas with a core, it is that whose
    /// core the ray comes nearest to.
    static SelectableArea* AimedAt(const engine::Ray& ray, const std::vector<engine::RaycastHit>& hits);

    /// Metres from its nearest edge. It must have a core.
    float DistanceToCore(engine::Vec3 point) const;

    bool IsActive() const { return isActive; }
    void ActivateSelectableArea() { Switch(true); }
    void DeactivateSelectableArea() { Switch(false); }

private:
    void OnCreated() override;
    void Switch(bool active);

    bool isActive = false;

    BOOST_DESCRIBE_CLASS(SelectableArea, (engine::Component), (Selectable, Colliders, Core), (), ())
};

}  // namespace game
