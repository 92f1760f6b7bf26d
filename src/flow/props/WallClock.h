#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The clock in the watch room. It tells the time of day, like the `AlarmClock` beside the bomb.
class WallClock : public engine::Component {
public:
    engine::Ptr<engine::GameObject> HourHand, MinuteHand, SecondHand;  ///< at twelve with no rotation

private:
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(WallClock, (engine::Component), (HourHand, MinuteHand, SecondHand), (), ())
};

}  // namespace game
