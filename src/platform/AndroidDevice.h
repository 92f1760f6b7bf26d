#pragma once

#include <filesystem>
#include <string>

namespace game {

/// What a phone or a headset tells of itself. At a desk it is simulated, so that every path of the game can be played.
struct AndroidDevice {
    bool IsVRDevicePresent = false;
    bool IsVREnabled = false;
    std::string LoadedDeviceName{};  ///< of the headset runtime
    int SystemHeadsetType = 0;       ///< as the "oculus" runtime numbers its models
    float RefreshRate = 60;
    float Dpi = 260;
    /// Where older versions kept the player's files; empty when there is no such place.
    std::filesystem::path InternalStorage{};

    /// By its name on the command line. Throws for any other name.
    static AndroidDevice Simulate(const std::string& name);
};

}  // namespace game
