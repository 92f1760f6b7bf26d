#pragma once

#include "devtools/recorder/DemoProject.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
}

namespace game {

class DemoRecorderManager;
class FixedCameraRig;

struct SmoothingSettings {
    bool SmoothingEnabled = false;
    float SmoothingTime = 0.3f;  ///< seconds by which the position lags
    float SlerpAmount = 3;       ///< after a second, about e^-SlerpAmount of a turn is left

    BOOST_DESCRIBE_CLASS(SmoothingSettings, (), (SmoothingEnabled, SmoothingTime, SlerpAmount), (), ())
};

/// Moves its object along a recorded path, at the manager's tick. A head is taken from the player for that, and given
/// back when the controller goes.
class DemoPlaybackController : public engine::Component {
public:
    enum class PlaybackStateEnum { Stopped, Playing };
    BOOST_DESCRIBE_NESTED_ENUM(PlaybackStateEnum, Stopped, Playing)

    PlaybackStateEnum State = PlaybackStateEnum::Stopped;
    DemoRecorderData Data;
    game::SmoothingSettings SmoothingSettings;

    void StartPlayback(DemoRecorderManager& demo);
    void Stop() { State = PlaybackStateEnum::Stopped; }
    std::string ToString() const;

private:
    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnStep() override;
    void OnDestroyed() override;

    void RemoveExistingCameraControls();
    void SwitchOwnCameraControls(bool enabled) const;
    void MoveTo(const TransformTick& pose) const;

    engine::Ptr<DemoRecorderManager> manager;
    TransformTick target;
    engine::Vec3 velocity{0};

    engine::Ptr<engine::Camera> demoCamera;
    engine::Ptr<FixedCameraRig> rig;
    TransformTick localPoseBefore;
    bool didAllowGlance = false;
};

}  // namespace game
