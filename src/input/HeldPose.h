#pragma once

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

}  // namespace game
