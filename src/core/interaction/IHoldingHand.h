#pragma once

#include "mods/api/JxHoldable.h"

namespace game {

/// A tracked controller, as what it holds sees it. It stands on the object of the body to which a held thing is joined.
class IHoldingHand {
public:
    virtual ~IHoldingHand() = default;

    virtual float GetAxis(JxHoldable::AxisEnum axis) const = 0;
    virtual bool GetButtonState(JxHoldable::ButtonEnum button) const = 0;
    /// The grab zone of its body.
    virtual engine::GameObject* GrabAnchor() const = 0;
};

}  // namespace game
