#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Collider;
}

namespace game {

class Selectable;

/// The trigger colliders through which pointers, gaze and hands hit a `Selectable`. Only the areas of the nodes that
/// can be selected right now are switched on.
class SelectableArea : public engine::Component {
public:
    engine::Ptr<game::Selectable> Selectable;
    std::vector<engine::Ptr<engine::Collider>> Colliders;  ///< those of its own object are added at its creation

    bool IsActive() const { return isActive; }
    void ActivateSelectableArea() { Switch(true); }
    void DeactivateSelectableArea() { Switch(false); }

private:
    void OnCreated() override;
    void Switch(bool active);

    bool isActive = false;

    BOOST_DESCRIBE_CLASS(SelectableArea, (engine::Component), (Selectable, Colliders), (), ())
};

}  // namespace game
