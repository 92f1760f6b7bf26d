#include "input/gamepad/StickPush.h"

#include "input/gamepad/InputUtil.h"

namespace game {
namespace {

/// Of the way from the middle to the edge.
constexpr float TREMOR = 0.15f;
/// A push keeps its direction until the stick leans that way by less than this share of how it leans to the side. Both
/// lie well beyond the line at which the next direction begins: 55 and 70 degrees off.
constexpr float LEAST_SIDEWAYS = 0.7f, LEAST_UPRIGHT = 0.36f;

}  // namespace

bool StickPush::Follow(engine::Vec2 stick) {
    const Direction direction = InputUtil::GetDirection(stick.y, stick.x);
    const float distance = glm::length(stick);
    farthest = std::max(farthest, distance);
    if (direction == Direction::None) {
        // A quick thumb comes but half way back before its next push.
        if (distance < farthest - TREMOR) current = Direction::None;
        return false;
    }
    if (direction == current || IsAlong(stick)) return false;
    current = direction;
    farthest = distance;
    return true;
}

bool StickPush::IsAlong(engine::Vec2 stick) const {
    const engine::Vec2 least = glm::abs(engine::Vec2(stick.y, stick.x)) * engine::Vec2(LEAST_SIDEWAYS, LEAST_UPRIGHT);
    switch (current) {
        case Direction::Up: return stick.y > least.y;
        case Direction::Down: return -stick.y > least.y;
        case Direction::Left: return -stick.x > least.x;
        case Direction::Right: return stick.x > least.x;
        case Direction::None: break;
    }
    return false;
}

}  // namespace game
