#include "engine/input/Gamepads.h"

#include <SDL_platform.h>

#include "engine/log/Console.h"

namespace engine {
namespace {

std::vector<SharedDevice> devices;
SharedDevice activeDevice;

}  // namespace

const std::vector<SharedDevice>& Gamepads::Devices() {
    return devices;
}

const SharedDevice& Gamepads::NullDevice() {
    static const SharedDevice none = std::make_shared<InputDevice>("None");
    return none;
}

const SharedDevice& Gamepads::ActiveDevice() {
    return activeDevice ? activeDevice : NullDevice();
}

std::string Gamepads::PlatformName() {
    return SDL_GetPlatform();
}

void Gamepads::Attach(const SharedDevice& device) {
    if (std::ranges::find(devices, device) != devices.end()) return;
    devices.push_back(device);
    Console::Guard([&] { OnDeviceAttached(device); }, [&] { return "attaching " + device->Name; });
}

void Gamepads::Detach(SharedDevice device) {
    if (std::erase(devices, device) == 0) return;
    device->ReleaseAll();
    if (activeDevice == device) activeDevice = nullptr;
    Console::Guard([&] { OnDeviceDetached(device); }, [&] { return "detaching " + device->Name; });
}

void Gamepads::Update() {
    for (const SharedDevice& device : devices) {
        device->Update();
        device->Commit();
        if (device->AnyControlWasPressed()) activeDevice = device;
    }
}

}  // namespace engine
