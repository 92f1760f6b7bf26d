#pragma once

#include <limits>

namespace game {

class SelectableManager;

/// How the player has turned the held object, in degrees.
struct HeldPose {
    float Yaw = 0;  ///< 0 shows the front face and 180 the rear one
    float Pitch = 0;

    static HeldPose Of(const SelectableManager& selection);
    /// Turns the held object to this pose.
    void ApplyTo(SelectableManager& selection) const;
};

/// How far, and which way, the held object may be turned.
struct TurnLimits {
    float MinYaw = -std::numeric_limits<float>::infinity();
    float MaxYaw = std::numeric_limits<float>::infinity();
    float MaxPitch = 90;  ///< either way
    bool ReversePitch = false;

    /// For while a part is held down. Ask before the turn: on a slow frame that may end at the back.
    void KeepFaceInSight(const SelectableManager& selection);
    HeldPose Clamp(HeldPose pose) const;
};

}  // namespace game
