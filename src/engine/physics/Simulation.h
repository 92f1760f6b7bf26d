#pragma once

#include <vector>

namespace engine {

class Rigidbody;

/// Moves the free bodies. The objects and their components hold all state; the physics library gets a model of them,
/// which exists only while something is in motion and is built anew whenever bodies, colliders or joints come and go.
class Simulation {
public:
    /// Covers a frame in equal steps of about `Time::PhysicsStep`. With steps of just that length some frames would get
    /// one more than others, and what a hand holds would tremble.
    static void Advance(float seconds);

private:
    friend class Collider;
    friend class Rigidbody;

    class Model;

    /// What code has moved covers its way evenly over this step and those that follow in the same frame, or a long
    /// frame would make a jerk of every movement.
    static void Step(float seconds, int stepsToFollow);
    static std::vector<Rigidbody*>& Bodies();
    /// For when something has gone on which others may have lain.
    static void WakeAll();
    /// Whether a free body is awake, or code has moved what others may lie on.
    static bool IsAnythingMoving();
};

}  // namespace engine
