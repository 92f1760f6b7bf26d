#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Hides or removes its object in a headset, or outside one, as it is created.
class VRToggle : public engine::Component {
public:
    bool DisableInVR = false, DisableInNonVR = false, DestroyInVR = false, DestroyInNonVR = false;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(VRToggle, (engine::Component), (DisableInVR, DisableInNonVR, DestroyInVR, DestroyInNonVR), (),
                         ())
};

/// Gives its object one local pose in a headset and another outside. Either may be absent.
class VRTransformOverride : public engine::Component {
public:
    engine::OptionalPtr<engine::GameObject> VRTransform, NonVRTransform;

    void Reset();

private:
    void OnCreated() override { Reset(); }

    BOOST_DESCRIBE_CLASS(VRTransformOverride, (engine::Component), (VRTransform, NonVRTransform), (), ())
};

}  // namespace game
