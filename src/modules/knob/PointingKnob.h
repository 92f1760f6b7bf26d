#pragma once

#include "core/interaction/InteractiveObject.h"
#include "engine/math/Shapes.h"

namespace game {

class FourWayDirectionHUD;

/// A knob with four positions, counted from its parent's +z. Each press turns it a quarter to the right.
class PointingKnob : public InteractiveObject {
public:
    /// With this it follows the pointer freely, in the plane of the three points.
    bool trackMouse = false;
    engine::Ptr<engine::GameObject> InteractionCenterPoint;
    engine::Ptr<engine::GameObject> Interaction0AnglePoint;
    engine::Ptr<engine::GameObject> InteractionOrthogonalPlanePoint;  ///< a quarter turn to the right
    engine::OptionalPtr<FourWayDirectionHUD> HUD;                     ///< if any, shows where it points

    /// The nearest of the four.
    Direction CurrentRotation() const;
    void RotateRight() { TurnBy(90); }
    void RotateLeft() { TurnBy(-90); }
    /// Snaps it to `CurrentRotation`.
    void OnLetGo() { TurnBy(0); }

    /// Off, it can neither be selected nor pressed.
    void EnableInteraction(bool enable);
    void Interact() override;

private:
    void OnStep() override;

    void TurnBy(float degrees);
    void PointAlong(const engine::Ray& ray);

    bool shouldInteract = true;

    BOOST_DESCRIBE_CLASS(PointingKnob, (InteractiveObject),
                         (trackMouse, InteractionCenterPoint, Interaction0AnglePoint, InteractionOrthogonalPlanePoint,
                          HUD),
                         (), ())
};

}  // namespace game
