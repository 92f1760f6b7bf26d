#pragma once

#include <boost/describe/enum.hpp>
#include <functional>
#include <string>

namespace game {

/// The moments at which something may happen in the room.
BOOST_DEFINE_ENUM_CLASS(PaceEvent, OneMinuteLeft, Idle_DoingWell)

/// Something that a room can do to raise the tension.
struct PacingAction {
    std::string Name;
    PaceEvent EventType;
    std::function<void()> Action;
};

}  // namespace game
