#pragma once

#include "engine/math/Math.h"

namespace game {

/// Where one of the rotation arrows is to go, from its anchor.
class ButtonPosition {
public:
    /// Set by every new position, and cleared when the arrow has been moved there.
    bool IsDirty = false;

    ButtonPosition() = default;
    explicit ButtonPosition(engine::Vec2 position) { SetPosition(position); }

    engine::Vec2 Position() const { return position; }
    void SetPosition(engine::Vec2 value) {
        position = value;
        IsDirty = true;
    }

private:
    engine::Vec2 position{0};
};

struct RotationButtonPositions {
    ButtonPosition Up, Down, Left, Right, RollLeft, RollRight;
};

}  // namespace game
