#pragma once

#include "core/interaction/FloatingHoldable.h"
#include "mods/api/JxHoldable.h"

namespace game {

class IHoldingHand;

/// Makes a mod's `JxHoldable` something that lies in a room and can be picked up.
class ModHoldable : public FloatingHoldable {
public:
    /// A target where the mod says that the player's eye is while this is held. Of place and rotation, what the mod
    /// leaves out is as the present target has it.
    game::HoldableTarget& CreateHoldableTargetWithParent(engine::GameObject& parent) const;

    // 0, false and none while no tracked controller holds it.
    float GetAxisValue(JxHoldable::AxisEnum axis) const;
    bool GetButton(JxHoldable::ButtonEnum button) const;
    engine::GameObject* GetAnchorTransform() const;
    const IHoldingHand* GetController() const;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

    void FitFocusToSize();
    void ActivateSelectableAreas() const;

    BOOST_DESCRIBE_CLASS(ModHoldable, (FloatingHoldable), (), (), ())
};

}  // namespace game
