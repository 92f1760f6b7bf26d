#pragma once

#include "engine/scene/Event.h"

namespace game {

class BombComponent;
class ButtonComponent;
class KeypadButton;
class KeypadComponent;
enum class WireColor;

/// The two ends of any bomb, for whoever listens game-wide.
struct BombEvents {
    static inline engine::Event<void()> OnBombSolved;
    /// Raised while the bomb's `HasDetonated` is still false.
    static inline engine::Event<void()> OnBombDetonated;
};

/// What happens on any module. Passes and strikes are raised after the bomb has handled them.
struct BombComponentEvents {
    static inline engine::Event<void(BombComponent& component, bool finalStrike)> OnComponentStrike;
    static inline engine::Event<void(BombComponent& component, bool finalPass)> OnComponentPass;
    /// Never raised: each release is a pass or a strike.
    static inline engine::Event<void(ButtonComponent& component, bool held)> OnButtonComponentReleased;
    static inline engine::Event<void(KeypadComponent& component, KeypadButton& button)> OnKeypadButtonPushed;
    /// Never raised: a `SnippableWire` tells of its cut by `OnSnippedEvent`.
    static inline engine::Event<void(BombComponent& component, WireColor color)> OnWireSnipped;
};

}  // namespace game
