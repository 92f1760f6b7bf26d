#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Component.h"

namespace game {

/// Makes an object of a mod something that the player can pick up.
class JxHoldable : public engine::Component {
public:
    enum class ButtonEnum { BUTTON1, BUTTON2, TOUCHPAD };
    BOOST_DESCRIBE_NESTED_ENUM(ButtonEnum, BUTTON1, BUTTON2, TOUCHPAD)
    enum class AxisEnum { X, Y, TRIGGER, GRIP };
    BOOST_DESCRIBE_NESTED_ENUM(AxisEnum, X, Y, TRIGGER, GRIP)
    enum class HoldableAvailabilityEnum { SETUP, GAMEPLAY, ALL, NONE };
    BOOST_DESCRIBE_NESTED_ENUM(HoldableAvailabilityEnum, SETUP, GAMEPLAY, ALL, NONE)

    using JxOnGetAxisValueDelegate = engine::Event<float(AxisEnum axis)>;
    using JxOnGetButtonDelegate = engine::Event<bool(ButtonEnum button)>;
    using JxOnGetAnchorDelegate = engine::Event<engine::GameObject*()>;

    // Where the player's eye is while this is held in the setup room, in the world. What is left out stays as the room
    // has it.
    engine::Vec3 targetPosition{0.3f, 1.25f, -1.25f};
    engine::Vec3 targetRotation{13.5f, 0, 0};
    HoldableAvailabilityEnum HoldableAvailability = HoldableAvailabilityEnum::NONE;  ///< the rooms that get it

    // Filled by the game, from the tracked controller that holds it.
    JxOnGetAxisValueDelegate OnGetAxisValue;
    JxOnGetButtonDelegate OnGetButton;
    JxOnGetAnchorDelegate OnGetAnchorTransform;

    float GetAxisValue(AxisEnum axis, int /*controller*/ = 0) const { return OnGetAxisValue(axis); }
    /// `BUTTON1` also calls the dossier, which then takes the thing's place in the hand.
    bool GetButton(ButtonEnum button) const { return OnGetButton(button); }
    /// The controller's grab point.
    engine::GameObject* GetAnchorTransform() const { return OnGetAnchorTransform(); }

    BOOST_DESCRIBE_CLASS(JxHoldable, (engine::Component), (targetPosition, targetRotation, HoldableAvailability), (),
                         ())
};

}  // namespace game
