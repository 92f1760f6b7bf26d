#include "platform/AndroidDevice.h"

#include <map>

#include "engine/Application.h"

namespace game {
namespace {

AndroidDevice Headset(const char* runtime, int type, float refreshRate) {
    return {true, true, runtime, type, refreshRate};
}

}  // namespace

AndroidDevice AndroidDevice::Simulate(const std::string& name) {
    const std::map<std::string, AndroidDevice> devices{
        {"phone", {}},
        {"gearvr", Headset("Oculus", 6, 60)},
        {"go", Headset("Oculus", 7, 60)},
        {"quest", Headset("Oculus", 8, 72)},
        {"quest2", Headset("Oculus", 9, 72)},
        {"daydream", Headset("daydream", 0, 60)},
    };
    AndroidDevice device = devices.at(name);
    device.InternalStorage = engine::Application::PersistentDataPath / "internal";
    return device;
}

}  // namespace game
