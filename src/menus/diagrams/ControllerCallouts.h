#pragma once

#include "menus/tutorials/ControlsTutorialScreen.h"

namespace game {

class PulsingEmissive;

/// Base of what points out, on the controller in the player's hand, the buttons that the tutorial's step needs.
class ControllerCallouts : public engine::Component {
public:
    bool Disabled = false;

    ControlsTutorialScreen* Screen() const { return screen; }
    /// Another one than before resets it first.
    void SetScreen(ControlsTutorialScreen* value);
    void Pause() { paused = true; }
    void Resume() { paused = false; }

protected:
    using State = ControlsTutorialScreen::State;

    virtual void Reset() {}
    /// The screen's; `Waiting` without one, or while disabled.
    State FollowedState() const;

    bool paused = false;

private:
    engine::Ptr<ControlsTutorialScreen> screen;

    BOOST_DESCRIBE_CLASS(ControllerCallouts, (engine::Component), (Disabled), (), ())
};

/// Labels beside the buttons of a pointer remote.
class DaydreamCallouts : public ControllerCallouts {
public:
    engine::OptionalPtr<engine::GameObject> TouchPadSwipe, AppButton, TouchPadClick;

private:
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(DaydreamCallouts, (ControllerCallouts), (TouchPadSwipe, AppButton, TouchPadClick), (), ())
};

/// Lets the buttons of a tracked gamepad pulse.
class TrackedControllerHighlights : public ControllerCallouts {
public:
    engine::Ptr<PulsingEmissive> CrossButton, CircleButton, Rotate, ChangeSel, L1, L2, R1, R2;

    PulsingEmissive& SelectButton() const;
    PulsingEmissive& DeselectButton() const;

private:
    void OnStep() override;
    void Reset() override;

    std::array<PulsingEmissive*, 8> AllButtons() const;
    void StopPulses() const;

    State currentState = State::Waiting;

    BOOST_DESCRIBE_CLASS(TrackedControllerHighlights, (ControllerCallouts),
                         (CrossButton, CircleButton, Rotate, ChangeSel, L1, L2, R1, R2), (), ())
};

}  // namespace game
