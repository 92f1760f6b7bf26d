#pragma once

#include <optional>

#include "engine/scene/GameObject.h"

namespace game {

/// Tells a tap of the big button from a hold, and gives both their weight in the hand.
class HoldTimer {
public:
    static constexpr float PRESS_THRESHOLD = 0.5f;

    void Press(const engine::GameObject& module);
    /// Once a frame. True in the frame in which the press becomes a hold.
    bool Step();
    /// The kick of a long hold. `IsHolding` stays as it is until `Clear`, so that the release can be judged.
    void Release(const engine::GameObject& module) const;
    void Clear() { *this = {}; }

    bool IsHolding() const { return isHolding; }

private:
    std::optional<float> heldDuration;
    bool isHolding = false;
};

}  // namespace game
