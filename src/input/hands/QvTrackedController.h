#pragma once

#include "core/interaction/IHand.h"
#include "core/interaction/IHoldingHand.h"
#include "engine/headset/Controller.h"
#include "engine/math/Color.h"
#include "input/AbstractHapticUtil.h"
#include "input/hands/TrackedControllerTip.h"

namespace engine {
class FixedJoint;
}

namespace game {

class MotionControls;
class OverlapSphereZone;
class Selectable;

/// One of the player's hands, whatever the hardware: it highlights and presses what its tip touches, takes holdables
/// by a joint to the body beside it, and throws them. A `ControllerBinding` works it. docs/hands.md tells more.
class QvTrackedController : public engine::Component, public IHand, public IHoldingHand {
public:
    enum class HandEnum { Left, Right };
    BOOST_DESCRIBE_NESTED_ENUM(HandEnum, Left, Right)

    static inline bool ShowHighlightForHoldables = false;

    // The binding fills these.
    engine::Event<float(JxHoldable::AxisEnum)> OnGetAxis;
    engine::Event<bool(JxHoldable::ButtonEnum)> OnGetButtonState;
    engine::Event<void(HapticType, float intensity)> OnHapticEvent;

    HandEnum Hand = HandEnum::Left;
    bool UseSingleTriggerForGrabbingAndInteracting = false;
    engine::Ptr<OverlapSphereZone> BodyGrabZone;
    /// Larger than `TipZone`: with a single trigger, a tip this near to a part takes nothing.
    engine::Ptr<OverlapSphereZone> TipInteractZone;
    engine::Ptr<OverlapSphereZone> TipZone;
    engine::Ptr<MotionControls> Controls;
    engine::Ptr<TrackedControllerTip> ControllerTip;
    /// Its colour tells whether something can be taken. What is below it hides with it.
    engine::Ptr<engine::Renderer> BodyRenderer;
    engine::Color BodyColorIdle, BodyColorHoldable;
    /// Of a grab that has settled.
    float BreakForce = 3000, BreakTorque = 1250;

    // What the buttons do.
    void InteractDown();
    void InteractEnded();
    void GrabDown();
    void GrabReleased();
    void InteractOrGrabDown();
    void InteractOrGrabReleased();
    /// Brings the room's dossier into the hand, or drops it. A demo may ask for the button to be held a while.
    void GrabMenuDown();
    void GrabMenuReleased() { menuButtonDownSince.reset(); }
    void HandleAnyButtonPress();
    /// What a thing gets that is let go.
    void UpdateVelocities(engine::Vec3 newVelocity, engine::Vec3 newAngularVelocity);

    engine::Side Side() const { return Hand == HandEnum::Left ? engine::Side::Left : engine::Side::Right; }
    bool IsConnected() const;
    bool IsGrabbingObject() const;
    engine::GameObject* CurrentlyGrabbedObject() const;
    Selectable* CurrentSelectable() const { return currentSelectable; }
    bool IsInteracting() const { return isCurrentlyInteracting; }
    bool IsLaserController() const;
    bool IsHoldingMenu() const;

    /// Puts the object into the hand, in place of what it held.
    void ForceGrab(engine::GameObject& objectToHold, bool dropIfAlreadyHolding, bool allowRelease);
    void ForceReleaseObject(bool jointBroke) override;
    void ClearSelection() { SetCurrentSelectable(nullptr); }
    void SetTipMode(TrackedControllerTip::TipModeEnum mode) { ControllerTip->SetTipMode(mode); }
    /// The feel of a press reaches only the hand that made it.
    void HapticEvent(HapticType type, float intensity);
    void EnableAllRendering() { SetRendered(true); }
    void DisableAllRendering() { SetRendered(false); }

    float GetAxis(JxHoldable::AxisEnum axis) const override { return OnGetAxis(axis); }
    bool GetButtonState(JxHoldable::ButtonEnum button) const override { return OnGetButtonState(button); }
    engine::GameObject* GrabAnchor() const override;

private:
    using TipState = TrackedControllerTip::TipStateEnum;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnStep() override;

    bool IsSchemeActive() const;
    bool IsInteractionAllowed() const;
    bool HasLaserTip() const { return ControllerTip->TipMode() == TrackedControllerTip::TipModeEnum::Laser; }

    void FollowOldPull();
    void UpdateLaser();
    void SelectForSeparateTriggers();
    void SelectForSingleTrigger();
    void FeelStretch();
    void SetCurrentSelectable(Selectable* selectable);
    void SetCurrentHoldable(engine::GameObject* holdable);
    void ChangeTipState(TipState state);
    void SetRendered(bool rendered);
    /// Not while it is switched off. One that is only out of sight for a moment stays where it was.
    void Show() const;

    void Interact();
    void GrabObject();
    void ReleaseObject(bool jointBroke);
    void GrabMenu();

    engine::Ptr<engine::FixedJoint> fixedJoint;       ///< on what it holds
    engine::Ptr<engine::GameObject> currentHoldable;  ///< in the hand, or within its reach
    engine::Ptr<Selectable> currentSelectable;
    bool isCurrentlyInteracting = false;  ///< the selection is frozen meanwhile
    bool isReleaseAllowed = true;
    bool shouldHandleInteractHaptics = false;
    bool isRendered = true;
    bool wasConnected = false;
    /// For one frame: what is pressed already was pressed for the headset's own menu, say.
    bool isBack = false;
    /// Until the trigger that was pulled then is let go.
    bool isOldPull = false;
    double pulledUntil = 0;
    engine::Vec3 velocity{0}, angularVelocity{0};
    std::optional<double> menuButtonDownSince;

    BOOST_DESCRIBE_CLASS(QvTrackedController, (engine::Component),
                         (Hand, UseSingleTriggerForGrabbingAndInteracting, BodyGrabZone, TipInteractZone, TipZone,
                          ControllerTip, BodyRenderer, BodyColorIdle, BodyColorHoldable, BreakForce, BreakTorque),
                         (), ())
};

}  // namespace game
