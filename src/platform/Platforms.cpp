#include "platform/Platforms.h"

#include "engine/headset/SimulatedHeadset.h"
#include "engine/headset/openxr/OpenXrHeadset.h"
#include "platform/AndroidPlatformUtil.h"
#include "platform/DesktopVRPlatformUtil.h"

namespace game {
namespace {

/// None for a device that is no PC with a headset.
std::unique_ptr<engine::Headset> PcHeadset(const std::string& device) {
    const auto simulate = [](const char* runtime, int model) {
        return std::make_unique<engine::SimulatedHeadset>(engine::HeadsetInfo{
            .Runtime = runtime, .Model = model, .RefreshRate = 90, .HasMonitor = true, .EyeSize = {1344, 1600}});
    };
    if (device == "headset") return engine::FindOpenXrHeadset("Vantorel");
    if (device == "oculus") return simulate("Oculus", 4098);
    if (device == "steamvr") return simulate("SteamVR", 0);
    return nullptr;
}

}  // namespace

std::unique_ptr<AbstractPlatformUtil> Platforms::Create(const std::string& device, bool verifiesManual) {
    engine::Headset::Connect(PcHeadset(device));
    if (engine::Headset::Current()) return std::make_unique<DesktopVRPlatformUtil>(verifiesManual);
    if (device == "desktop") return std::make_unique<DesktopPlatformUtil>(verifiesManual);
    return std::make_unique<AndroidPlatformUtil>(AndroidDevice::Simulate(device));
}

}  // namespace game
