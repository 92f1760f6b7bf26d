#pragma once

#include "engine/time/Tween.h"
#include "rules/Direction.h"

namespace game {

/// Turns its object about y, at a steady speed, until it points in a direction.
class Rotater : public engine::Component {
public:
    float RotationSpeed = 10;  ///< degrees a second

    Direction TargetRotation() const { return targetRotation; }
    void SetTargetRotation(Direction direction);

private:
    Direction targetRotation = Direction::Up;
    engine::Tween turn;

    BOOST_DESCRIBE_CLASS(Rotater, (engine::Component), (RotationSpeed), (), ())
};

/// Sets the y of the object's local Euler angles, and keeps the other two.
void SetLocalYaw(engine::GameObject& object, float degrees);

}  // namespace game
