#pragma once

#include "input/AbstractControls.h"
#include "input/ControlType.h"
#include "rules/Direction.h"

namespace game {

class Crosshair;
class GazeTracker;
class Selectable;
class SelectableManager;
class TouchpadControls;

/// For a headset with nothing but a touchpad: a look chooses, a tap presses, the back button steps back, and a swipe
/// turns the held object by a step.
class GazeControls : public AbstractControls {
public:
    engine::Ptr<GazeTracker> Tracker;
    engine::Ptr<game::Crosshair> Crosshair;

    /// Highlights what the tracker has found.
    void Select(Selectable& selectable);
    void Deselect();
    Selectable* CurrentSelectable() const { return currentSelectable; }

    void ResetRotation() override;
    bool ShouldPushFloatingHoldablesBackFromCamera() const override;
    bool HighlightOnInteraction() const override { return false; }
    void Enable() override;
    void Disable() override;
    void ClearGazeTracker() override;

protected:
    void OnCreated() override;
    void OnStep() override;

    void ListenTo(TouchpadControls& touchpad);
    /// Its pad was tapped, or its back button pressed, while another scheme is active.
    virtual void TakeOver();
    static void SwitchTo(ControlType type);

private:
    void Interact();
    void InteractEnded();
    void HandleBackButtonPress();
    void HandleSwipe(Direction direction);
    void HandleRotation();
    /// Goes on from however another scheme has left the held object.
    void AdoptRotation();

    engine::Ptr<SelectableManager> selectableManager;
    engine::Ptr<Selectable> currentSelectable;
    float targetPitch = 0, targetRoll = 0;  ///< degrees
    float origZSpin = 0;                    ///< 180 when a roll of 0 shows the rear face

    BOOST_DESCRIBE_CLASS(GazeControls, (AbstractControls), (Tracker, Crosshair), (), ())
};

}  // namespace game
