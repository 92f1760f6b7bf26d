#include "engine/physics/FixedJoint.h"

#include "engine/data/TypeOf.h"
#include "engine/physics/Rigidbody.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(FixedJoint);

void FixedJoint::Connect(Rigidbody& body) {
    connectedBody = &body;
    anchor = body.Owner().InverseTransformPoint(Owner().Position());
    anchorRotation = glm::conjugate(body.Owner().Rotation()) * Owner().Rotation();
    if (auto* own = GetComponent<Rigidbody>()) own->WakeUp();
}

}  // namespace engine
