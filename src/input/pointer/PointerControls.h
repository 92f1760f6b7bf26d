#pragma once

#include "input/AbstractControls.h"
#include "input/pointer/DragRotation.h"

namespace game {

class Selectable;
class SelectableManager;

/// What mouse and finger have in common: a place on the screen that picks from the selectable tree, and a drag that
/// turns the held object.
class PointerControls : public AbstractControls {
public:
    float TiltLimitDegrees = 95;
    float RotateAmountModifier = 300;  ///< degrees for a drag as long as the screen is high
    float RotateSmoothingSpeed = 12;   ///< per second

    void ResetRotation() override {}
    bool ShouldPushFloatingHoldablesBackFromCamera() const override { return true; }
    bool HighlightOnInteraction() const override { return false; }

    /// What the pointer rests on, if anything.
    Selectable* CurrentSelectable() const { return currentSelectable; }
    /// One step back, if this is the active scheme.
    virtual void HandleBackButtonPress();

protected:
    struct Pick {
        Selectable* Node = nullptr;  ///< only one below the current root
        engine::GameObject* Occluder = nullptr;
    };

    static SelectableManager& Selection();
    static Pick PickAt(engine::Vec2 pixel);

    bool IsActive() const;
    /// Moves the highlight; none takes it off.
    void Hover(Selectable* node);
    /// Works what the pointer rests on, until `InteractEnded`.
    void Interact();
    void InteractEnded();
    TurnLimits CurrentLimits() const;

    bool isButtonHeld = false;

private:
    engine::Ptr<Selectable> currentSelectable;

    BOOST_DESCRIBE_CLASS(PointerControls, (AbstractControls),
                         (TiltLimitDegrees, RotateAmountModifier, RotateSmoothingSpeed), (), ())
};

}  // namespace game
