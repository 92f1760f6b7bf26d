#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace game {

struct HoldableTargetSettings {
    engine::Vec3 PositionOffset{0};  ///< under touch controls
};
BOOST_DESCRIBE_STRUCT(HoldableTargetSettings, (), (PositionOffset))

/// The place of the player's eye while an object is held: the object floats along its forward axis. It adapts its
/// pose to the control type.
class HoldableTarget : public engine::Component {
public:
    static constexpr float ThreeDOFEulerX = -1.5f;
    static constexpr float ThreeDOFPositionYOffset = -0.12f;

    /// Chooses the pose of the room's camera animation; 0 is the default view.
    int AnimationIndex = 0;
    std::optional<HoldableTargetSettings> Settings;

    /// Its local position before any adaptation.
    engine::Vec3 OriginalPosition() const { return originalPosition; }
    /// Begins to follow the control type. Does nothing a second time, or before there is an input manager.
    void Initialize();
    void OnControlTypeChanged();

private:
    void OnStarted() override;
    void RecordPose();

    engine::Vec3 originalEulerAngles{0};
    engine::Vec3 originalPosition{0};
    bool isPoseRecorded = false;
    bool isInitialized = false;

    BOOST_DESCRIBE_CLASS(HoldableTarget, (engine::Component), (AnimationIndex, Settings), (), ())
};

}  // namespace game
