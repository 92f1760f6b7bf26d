#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Component.h"

namespace game {

/// Lets a mod read the gamepads. Controller 0 is the player's device; the others belong to the second screen.
class JxGamepad : public engine::Component {
public:
    enum class ButtonEnum { A, B, X, Y, LB, RB, START, LEFT, RIGHT, UP, DOWN };
    BOOST_DESCRIBE_NESTED_ENUM(ButtonEnum, A, B, X, Y, LB, RB, START, LEFT, RIGHT, UP, DOWN)
    enum class AxisEnum { LEFT_X, LEFT_Y, RIGHT_X, RIGHT_Y, LT, RT };
    BOOST_DESCRIBE_NESTED_ENUM(AxisEnum, LEFT_X, LEFT_Y, RIGHT_X, RIGHT_Y, LT, RT)

    using JxOnGetAxisValueDelegate = engine::Event<float(AxisEnum axis, int controller)>;
    using JxOnGetButtonDownDelegate = engine::Event<bool(ButtonEnum button, int controller)>;
    using JxOnGetButtonUpDelegate = engine::Event<bool(ButtonEnum button, int controller)>;

    // Filled by the game.
    JxOnGetAxisValueDelegate OnGetAxisValue;
    JxOnGetButtonDownDelegate OnGetButtonDown;
    JxOnGetButtonUpDelegate OnGetButtonUp;

    float GetAxisValue(AxisEnum axis, int controller = 0) const { return OnGetAxisValue(axis, controller); }
    // In this frame.
    bool GetButtonDown(ButtonEnum button, int controller = 0) const { return OnGetButtonDown(button, controller); }
    bool GetButtonUp(ButtonEnum button, int controller = 0) const { return OnGetButtonUp(button, controller); }

    BOOST_DESCRIBE_CLASS(JxGamepad, (engine::Component), (), (), ())
};

}  // namespace game
