#pragma once

#include "flow/rooms/Room.h"

namespace game {

/// The training hall, in which the first-run screens stand.
class UnlockRoom : public Room {
    BOOST_DESCRIBE_CLASS(UnlockRoom, (Room), (), (), ())
};

}  // namespace game
