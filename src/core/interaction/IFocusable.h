#pragma once

namespace game {

/// A component beside a `Selectable` that is told when the player turns to it and away from it.
class IFocusable {
public:
    virtual void Focused() = 0;
    virtual void Defocused() = 0;

protected:
    ~IFocusable() = default;
};

}  // namespace game
