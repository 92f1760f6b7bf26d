#include "engine/physics/Rigidbody.h"

#include "engine/data/TypeOf.h"
#include "engine/physics/Simulation.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(Rigidbody);

void Rigidbody::SetVelocity(Vec3 value) {
    velocity = value;
    WakeUp();
}

void Rigidbody::SetAngularVelocity(Vec3 value) {
    angularVelocity = value;
    WakeUp();
}

void Rigidbody::Sleep() {
    velocity = angularVelocity = Vec3(0);
    isSleeping = true;
    lastPose.reset();
}

void Rigidbody::OnEnabled() {
    lastPose.reset();
    Simulation::Bodies().push_back(this);
}

void Rigidbody::OnDisabled() {
    std::erase(Simulation::Bodies(), this);
    Simulation::WakeAll();
}

}  // namespace engine
