#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Beside the `Selectable` of a module whose player has to read the timer. The module then comes as near as leaves the
/// timer in the picture: how near that is depends on where the two are on this bomb, and on the window.
class TimerInSight : public engine::Component {
public:
    /// As near as it ever comes.
    float NearestDistance = 0.27f;
    /// In a headset, where a turn of the head finds the timer.
    float HeadsetDistance = 0.4f;
    /// The share of the picture's half width and height that the timer keeps to.
    engine::Vec2 Frame{0.94f, 0.94f};
    /// Under a finger, whose back button lies in a corner.
    engine::Vec2 TouchFrame{0.86f, 0.94f};

private:
    void OnStep() override;
    float Distance() const;

    BOOST_DESCRIBE_CLASS(TimerInSight, (engine::Component), (NearestDistance, HeadsetDistance, Frame, TouchFrame), (),
                         ())
};

}  // namespace game
