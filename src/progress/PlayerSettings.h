#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "input/ControlType.h"
#include "manual/SecondScreenModeEnum.h"
#include "progress/missions/ComponentTypeEnum.h"

namespace game {

struct AccessibilitySettings {
    static constexpr std::size_t VETO_SLOTS = 3;

    /// Kinds that freeplay never draws; an `Empty` slot vetoes nothing.
    std::vector<ComponentTypeEnum> AccessibilityVeto = std::vector(VETO_SLOTS, ComponentTypeEnum::Empty);
    bool UnlockAllMissions = false;

    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(AccessibilitySettings, (), (AccessibilityVeto, UnlockAllMissions), (), ())
};

/// The player's options, as they stand in "playerSettings.xml".
struct PlayerSettings {
    static constexpr int DEFAULT_ANTI_ALIASING = 4;

    bool InvertTiltControls = false;
    bool TouchpadInvert = false;
    bool RumbleEnabled = true;
    int MusicVolume = 100;  ///< 0 to 100
    int SFXVolume = 100;    ///< 0 to 100
    int AntiAliasing = DEFAULT_ANTI_ALIASING;
    bool VRModeRequested = true;
    SecondScreenModeEnum SecondScreenMode = SecondScreenModeEnum::InteractiveManual;
    int VSync = 1;
    game::AccessibilitySettings AccessibilitySettings;
    std::optional<std::vector<ControlType>> DisabledControlTypes;
    bool UseModsAlways = false;
    bool SkipTitleScreen = false;
    bool UseParallelModLoading = false;
    bool LockMouseToWindow = true;
    bool ShowLeaderBoards = true;
    bool ShowScanline = true;                 ///< the interaction hint of touch controls
    bool ShowRotationUI = true;               ///< the rotation arrows of touch controls
    std::optional<std::string> LanguageCode;  ///< absent or empty for the system's language

    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(PlayerSettings, (),
                         (InvertTiltControls, TouchpadInvert, RumbleEnabled, MusicVolume, SFXVolume, AntiAliasing,
                          VRModeRequested, SecondScreenMode, VSync, AccessibilitySettings, DisabledControlTypes,
                          UseModsAlways, SkipTitleScreen, UseParallelModLoading, LockMouseToWindow, ShowLeaderBoards,
                          ShowScanline, ShowRotationUI, LanguageCode),
                         (), ())
};

}  // namespace game
