#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Hides or removes its object on the chosen platforms, as it is created. The desktop counts as Linux.
class PlatformToggle : public engine::Component {
public:
    bool DisableOnAndroid = false, DisableOnWindows = false, DisableOnOSX = false, DisableOnLinux = false;
    bool DisableOnPS4 = false, DisableOnSwitch = false, DisableOnXBoxOne = false, DisableOnIOS = false;
    bool DestroyOnAndroid = false, DestroyOnWindows = false, DestroyOnOSX = false, DestroyOnLinux = false;
    bool DestroyOnPS4 = false, DestroyOnSwitch = false, DestroyOnXBoxOne = false, DestroyOnIOS = false;

private:
    void OnCreated() override;
    /// Unless the object was destroyed.
    virtual void InternalOnAwake() {}

    BOOST_DESCRIBE_CLASS(PlatformToggle, (engine::Component),
                         (DisableOnAndroid, DisableOnWindows, DisableOnOSX, DisableOnLinux, DisableOnPS4,
                          DisableOnSwitch, DisableOnXBoxOne, DisableOnIOS, DestroyOnAndroid, DestroyOnWindows,
                          DestroyOnOSX, DestroyOnLinux, DestroyOnPS4, DestroyOnSwitch, DestroyOnXBoxOne, DestroyOnIOS),
                         (), ())
};

}  // namespace game
