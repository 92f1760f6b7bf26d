#pragma once

#include <gtest/gtest.h>

#include "platform/Platforms.h"

#ifdef VANTOREL_SANITIZE
/// Long runs take only a sample then.
constexpr bool IS_SANITIZED = true;
#else
constexpr bool IS_SANITIZED = false;
#endif

/// Every device that the game accepts, but for the real headset.
inline std::vector<std::string> SimulatedDevices() {
    std::vector<std::string> devices(game::Platforms::DEVICES.begin(), game::Platforms::DEVICES.end());
    std::erase(devices, "headset");
    return devices;
}

/// Runs a suite whose parameter is a `std::string` once for each of them.
#define ON_EVERY_DEVICE(Suite)                                               \
    INSTANTIATE_TEST_SUITE_P(, Suite, testing::ValuesIn(SimulatedDevices()), \
                             [](const auto& device) { return device.param; })
