#pragma once

#include "engine/headset/Controller.h"
#include "engine/scene/Component.h"

namespace engine {

/// Puts the headset's tracking space into the world: at its own object. It gives three objects below it the poses of
/// head and hands, before any `OnStep` of the frame.
class TrackingSpace : public Component {
public:
    Ptr<GameObject> Head, LeftHand, RightHand;

    /// The one that was enabled last; none before there is a player.
    static TrackingSpace* Current() { return current; }

    GameObject& Hand(Side side) const { return side == Side::Left ? *LeftHand : *RightHand; }
    TrackedPose InWorld() const { return {Owner().Position(), Owner().Rotation()}; }

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void Follow();

    static inline Ptr<TrackingSpace> current;

    BOOST_DESCRIBE_CLASS(TrackingSpace, (Component), (Head, LeftHand, RightHand), (), ())
};

}  // namespace engine
