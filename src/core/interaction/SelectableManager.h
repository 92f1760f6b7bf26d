#pragma once

#include "core/interaction/FaceEnum.h"
#include "engine/scene/Component.h"
#include "rules/Direction.h"

namespace game {

class FloatingHoldable;
class Selectable;

/// Walks the selectable tree for one input context: moves the selection inside the current parent's grid, drills in
/// and climbs out, picks up and puts back holdables. It also keeps the nodes from which the held object takes its
/// orientation; the control schemes turn them.
class SelectableManager : public engine::Component {
public:
    engine::Event<void(engine::Vec3 newValue)> OnHeldObjectTiltChangedExternally;
    /// Within this many degrees of edge-on, the active face stays what it is.
    float FaceSelectionAngleFuzz = 10;
    /// Highlights its selection whatever the control scheme.
    bool IsSecondScreen = false;

    Selectable* GetCurrentParent() const { return currentParent; }
    Selectable* CurrentParent() const { return currentParent; }
    void SetCurrentParent(Selectable* parent);
    Selectable* GetCurrentSelectable() const;

    void Select(Selectable* newSelectable, bool playSound);
    void SelectRootDefault();
    void ConfigureSelectableAreas(Selectable* newSelectable);
    void HandleInteract();
    void HandleCancel();
    /// Takes the step back that the player is about to take. One that he takes just then counts as the same.
    void StepBackForPlayer();
    void HandleDirectionChange(Direction direction, bool playSound);
    void ClearSelection();
    /// Directions no longer move the selection, and cancel does not leave this node.
    void LockSelection(Selectable* selectable);
    void UnlockSelection() { lockedSelectable = nullptr; }
    void EnableMotionControls();
    void DisableMotionControls();

    FloatingHoldable* GetCurrentFloatingHoldable() const { return currentFloatingHoldable; }
    void Hold(FloatingHoldable* holdable);
    void LetGo();
    /// Makes it the held object without picking it up.
    void TutorialSetHoldable(FloatingHoldable* holdable);

    FaceEnum GetActiveFace() const;
    /// The face that the held object shows at that spin. Near edge-on it is the active one.
    FaceEnum FaceAt(float degrees) const;
    /// Makes the face that the spin shows the active one.
    void HandleFaceSelection();
    void SetActiveFace(FaceEnum face);
    /// Whether the last pick-up or focus happened with the rear face active.
    bool StartedOnBackFace() const { return startedOnBackFace; }

    void RotateControlsToFocus(engine::Quat targetRotation, float tweenTime);
    void RotateBaseObject(engine::Quat startingRotation, engine::Quat targetRotation, float tweenTime);
    bool IsRotatingToFocus() const { return isRotatingToFocus; }
    engine::Quat GetControlRotation() const { return controlsRotation->LocalRotation(); }
    /// The orientation of the held object.
    engine::Quat GetControlWorldRotation() const { return controlsRotation->Rotation(); }
    void SetControlsRotation(engine::Quat rotation) { controlsRotation->SetLocalRotation(rotation); }
    engine::Vec3 GetHeldObjectTiltEulerAngles() const { return heldObjectTiltEulerAngles; }
    void SetHeldObjectTiltEulerAngles(engine::Vec3 value);
    /// Degrees: 0 shows the front face, 180 the rear one.
    float GetZSpin() const { return zSpin; }
    void SetZSpin(float degrees) { zSpin = degrees; }
    /// The orientation on top of which the schemes tilt the held object.
    engine::GameObject* GetBaseHeldObjectTransform() const { return baseHeldObjectTransform; }
    void SetBaseHeldObjectTransformRotation(engine::Quat rotation) { baseHeldObjectTransform->SetRotation(rotation); }
    /// Lets a scheme add a turn for inspection on top of everything else.
    engine::GameObject* ControlsInspectTransform() const { return controlsInspectRotation; }

private:
    void OnCreated() override;

    /// Unless the control scheme highlights what it points at itself.
    void HighlightSelection(bool playSound);
    void DrillIntoSelection(const Selectable& interacted);
    /// For what has been picked up or brought to the front, and may get its parts later.
    void EnterWithoutParts(Selectable& node);
    void ClimbToParent(Selectable& left);
    /// No tilt, and the spin of the active face.
    void ResetTiltAndSpin();

    engine::Ptr<Selectable> currentParent;
    engine::Ptr<Selectable> lockedSelectable;
    engine::Ptr<FloatingHoldable> currentFloatingHoldable;
    bool isRotatingToFocus = false;
    bool startedOnBackFace = false;
    double cancelsCountFrom = 0;  ///< game seconds
    engine::Ptr<engine::GameObject> baseHeldObjectTransform;
    engine::Ptr<engine::GameObject> controlsInspectRotation;
    engine::Ptr<engine::GameObject> controlsRotation;
    float zSpin = 0;
    engine::Vec3 heldObjectTiltEulerAngles{0};

    BOOST_DESCRIBE_CLASS(SelectableManager, (engine::Component), (FaceSelectionAngleFuzz, IsSecondScreen), (), ())
};

}  // namespace game
