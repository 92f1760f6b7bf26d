#pragma once

#include <vector>

#include "engine/input/InputDevice.h"
#include "engine/scene/Event.h"

namespace engine {

/// The gamepads that are attached, real ones and those of code alike.
class Gamepads {
public:
    /// Both are raised when `Devices` has already changed.
    static inline Event<void(const SharedDevice&)> OnDeviceAttached;
    static inline Event<void(const SharedDevice&)> OnDeviceDetached;
    /// Whether real ones count while another window has the keyboard.
    static inline bool WorkInBackground = false;

    static const std::vector<SharedDevice>& Devices();
    /// Stands where there is no device: never attached, never pressed.
    static const SharedDevice& NullDevice();
    /// The attached device on which something was pressed last, else the null device.
    static const SharedDevice& ActiveDevice();
    /// The operating system, for logs.
    static std::string PlatformName();

    static void Attach(const SharedDevice& device);
    static void Detach(SharedDevice device);

private:
    friend class Input;

    static void Update();
};

}  // namespace engine
