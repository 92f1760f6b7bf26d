#pragma once

#include "core/interaction/InteractiveObject.h"

namespace game {

/// A lever that is held down against a spring. Its `Selectable` needs `HasInteractEnded`, or it lets go by itself.
class SpringedSwitch : public InteractiveObject {
public:
    enum class AnimationState { PushDown, Release };

    engine::Vec3 RotationIdle{0};  ///< Euler angles
    engine::Vec3 RotationPushed{0};
    float PushDuration = 0.75f;
    float ReleaseDuration = 0.25f;
    float PunchAmplitudeModifier = 1;

    PushEvent OnPush;
    PushEvent OnRelease;  ///< also when it was not pushed

    void Interact() override;
    void InteractEnded() override;
    void SetAnimation(AnimationState state);

private:
    void OnCreated() override { Owner().SetLocalEulerAngles(RotationIdle); }

    bool isBeingPushed = false;

    BOOST_DESCRIBE_CLASS(SpringedSwitch, (InteractiveObject),
                         (RotationIdle, RotationPushed, PushDuration, ReleaseDuration, PunchAmplitudeModifier), (), ())
};

}  // namespace game
