#include "progress/PlayerSettings.h"

#include <fmt/format.h>

#include "engine/data/Enums.h"

namespace game {
namespace {

template <class Enum>
std::string JoinNames(const std::vector<Enum>& values) {
    std::string text;
    for (const Enum value : values) text += (text.empty() ? "" : ", ") + engine::NameOf(value);
    return text;
}

}  // namespace

std::string AccessibilitySettings::ToString() const {
    return fmt::format("UnlockAllMissions: {0}, Vetos: {1}", UnlockAllMissions, JoinNames(AccessibilityVeto));
}

std::string PlayerSettings::ToString() const {
    return fmt::format(
        "PlayerSettings: InvertTiltControls: {0}, TouchpadInvert: {1}, RumbleEnabled: {2}, MusicVolume: {3}, "
        "SFXVolume: {4}, AntiAliasing: {5}, VRModeRequested: {6}, SecondScreenMode: {7}, VSync: {8}, "
        "AccessibilitySettings: {9}, DisabledControlTypes: {10} LanguageCode: {11}",
        InvertTiltControls, TouchpadInvert, RumbleEnabled, MusicVolume, SFXVolume, AntiAliasing, VRModeRequested,
        engine::NameOf(SecondScreenMode), VSync, AccessibilitySettings.ToString(),
        DisabledControlTypes ? JoinNames(*DisabledControlTypes) : "None", LanguageCode.value_or("None"));
}

}  // namespace game
