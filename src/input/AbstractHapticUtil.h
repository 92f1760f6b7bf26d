#pragma once

#include <boost/describe/enum.hpp>

namespace game {

/// Turns the events of the game into vibration of whatever the player holds. Only the input manager calls it.
class AbstractHapticUtil {
public:
    // clang-format off
    enum class HapticType {
        HoldableSelection, InteractiveSelection, Grab, Interaction, Breaking, BreakEvent, Explosion, SettingsToggle,
        ButtonHold, ButtonRelease, DossierPress, KeypadButton, SimonButton, WireSnip, SpringedSwitch, ToggleSwitch,
        BombBinderButton, Stamp,
    };
    // clang-format on
    BOOST_DESCRIBE_NESTED_ENUM(HapticType, HoldableSelection, InteractiveSelection, Grab, Interaction, Breaking,
                               BreakEvent, Explosion, SettingsToggle, ButtonHold, ButtonRelease, DossierPress,
                               KeypadButton, SimonButton, WireSnip, SpringedSwitch, ToggleSwitch, BombBinderButton,
                               Stamp)

    /// Whether it stands for the player working a control.
    static constexpr bool IsInteractType(HapticType type) {
        return type == HapticType::Interaction ||
               (type >= HapticType::SettingsToggle && type <= HapticType::BombBinderButton);
    }

    virtual ~AbstractHapticUtil() = default;

    virtual void Vibrate(HapticType type, float intensityModifier) = 0;
    virtual void StopVibrate() = 0;
    /// Once a frame.
    virtual void HandleVibrate() = 0;
};

using HapticType = AbstractHapticUtil::HapticType;

}  // namespace game
