#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace engine {

class Collider;

/// Two solid colliders have begun to touch.
struct Contact {
    Collider* Other = nullptr;
    Vec3 Point{0};
    Vec3 RelativeVelocity{0};  ///< of the other against this body, before the impact
};

/// Makes one body of the solid colliders on and below its object. A free body falls, bumps and is held by joints; a
/// kinematic one goes where code puts it and pushes the free ones. Either is placed by setting its object's pose.
/// A body that is stuck in something is eased out of it without gaining any speed.
class Rigidbody : public Component {
public:
    float Mass = 1;  ///< kilograms
    bool IsKinematic = false;
    bool UseGravity = true;
    float Drag = 0;  ///< after a second, e^-Drag of the velocity is left
    float AngularDrag = 0.05f;
    float MaxAngularVelocity = 7;  ///< radians a second

    /// Raised for a free body, after the physics step.
    Event<void(const Contact&)> OnContact;

    Vec3 Velocity() const { return velocity; }
    /// Radians a second, about the world's axes.
    Vec3 AngularVelocity() const { return angularVelocity; }
    /// Both wake the body.
    void SetVelocity(Vec3 value);
    void SetAngularVelocity(Vec3 value);

    /// A body falls asleep when it comes to rest, and wakes when it is pushed, moved or joined. While every free body
    /// sleeps and nothing has moved, nothing is simulated.
    bool IsSleeping() const { return isSleeping; }
    /// Stops it where it is at the next physics step.
    void Sleep();
    void WakeUp() { isSleeping = false; }

private:
    friend class Simulation;

    void OnEnabled() override;
    void OnDisabled() override;

    Vec3 velocity{0};
    Vec3 angularVelocity{0};
    bool isSleeping = false;
    /// The pose after the last physics step; none when the next one is to take it as it finds it.
    std::optional<std::pair<Vec3, Quat>> lastPose;

    BOOST_DESCRIBE_CLASS(Rigidbody, (Component), (Mass, IsKinematic, UseGravity, Drag, AngularDrag, MaxAngularVelocity),
                         (), ())
};

}  // namespace engine
