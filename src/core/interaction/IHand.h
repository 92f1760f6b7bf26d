#pragma once

namespace game {

/// What a holdable knows of the tracked hand that it is joined to: a component beside the hand's body.
class IHand {
public:
    /// Makes the hand let go and forget the object.
    virtual void ForceReleaseObject(bool jointBroke) = 0;

protected:
    ~IHand() = default;
};

}  // namespace game
