#pragma once

#include <limits>

#include "engine/scene/Component.h"

namespace engine {

class Rigidbody;

/// Holds its object's body to another one, in the pose that the two had when they were connected. Meanwhile the body
/// passes through free ones, which could wrench it off.
class FixedJoint : public Component {
public:
    float BreakForce = std::numeric_limits<float>::infinity();   ///< newtons
    float BreakTorque = std::numeric_limits<float>::infinity();  ///< newton metres
    bool PassesThroughAll = false;                               ///< and not only through free bodies

    /// Raised when the load was too much. The joint is destroyed right after.
    Event<void()> OnBreak;

    Rigidbody* ConnectedBody() const { return connectedBody; }
    void Connect(Rigidbody& body);
    /// Where the joint wants its object, in the space of the connected body's object.
    Vec3 ConnectedAnchor() const { return anchor; }

private:
    friend class Simulation;

    Ptr<Rigidbody> connectedBody;
    Vec3 anchor{0};
    Quat anchorRotation = NO_ROTATION;

    BOOST_DESCRIBE_CLASS(FixedJoint, (Component), (BreakForce, BreakTorque), (), ())
};

}  // namespace engine
