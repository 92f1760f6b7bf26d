#pragma once

#include "engine/scene/World.h"

// What the components do that adapt an authored object to the device.

namespace game {

/// Destroying goes before disabling.
inline void DestroyOrDisable(engine::GameObject& object, bool destroy, bool disable) {
    if (destroy)
        engine::Destroy(&object);
    else if (disable)
        object.SetActive(false);
}

inline void CopyLocalPose(const engine::GameObject& from, engine::GameObject& to) {
    to.SetLocalPosition(from.LocalPosition());
    to.SetLocalRotation(from.LocalRotation());
    to.SetLocalScale(from.LocalScale());
}

}  // namespace game
