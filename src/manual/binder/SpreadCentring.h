#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Slides an opening book to the right, so that its two pages lie evenly before the eye. A narrow window that has no
/// room for both keeps the right-hand page whole.
class SpreadCentring : public engine::Component {
public:
    float Openness = 0;   ///< from 0 to 1; the cover's animation drives it
    float Shift = 0;      ///< metres from the spine to the middle of the closed book
    float RightEdge = 0;  ///< metres from that middle to what must stay in sight

private:
    void OnLateStep() override;
    float RoomToTheRight() const;

    BOOST_DESCRIBE_CLASS(SpreadCentring, (engine::Component), (Openness, Shift, RightEdge), (), ())
};

}  // namespace game
