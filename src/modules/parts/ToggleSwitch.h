#pragma once

#include "core/interaction/InteractiveObject.h"
#include "engine/time/Tween.h"

namespace game {

/// A lever with two positions, which a press flips.
class ToggleSwitch : public InteractiveObject {
public:
    ToggleEvent OnToggle;
    // The lever's local Euler angles, in degrees.
    float OffStateZRotation = 30;
    float OnStateZRotation = -30;
    float OffStateYRotation = 0;
    float OnStateYRotation = 0;
    float OffStateXRotation = 0;
    float OnStateXRotation = 0;
    float AnimationTime = 0.1f;

    bool ToggleState() const { return toggleState; }
    /// Without movement, event or sound.
    void SetInitialState(bool on);
    void Toggle();
    void Interact() override;

private:
    engine::Quat StateRotation() const;

    bool toggleState = false;
    engine::Tween flip;

    BOOST_DESCRIBE_CLASS(ToggleSwitch, (InteractiveObject),
                         (OffStateZRotation, OnStateZRotation, OffStateYRotation, OnStateYRotation, OffStateXRotation,
                          OnStateXRotation, AnimationTime),
                         (), ())
};

}  // namespace game
