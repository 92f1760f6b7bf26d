#include "input/AbstractCameraRig.h"

#include "input/AbstractControls.h"

namespace game {

void AbstractCameraRig::Mount(AbstractControls& scheme, engine::GameObject& parent) {
    scheme.Owner().SetParent(&parent);
    scheme.Owner().SetLocalPosition(engine::Vec3(0));
    scheme.Owner().SetLocalRotation(engine::NO_ROTATION);
}

}  // namespace game
