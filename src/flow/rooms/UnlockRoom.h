#pragma once

#include "flow/rooms/Room.h"

namespace game {

/// The training hall, in which the first-run screens stand.
class UnlockRoom : public Room {
public:
    /// A tutorial lends the hall its dossier while it runs.
    void SetMainMenu(const engine::Ptr<game::MainMenu>& menu) { MainMenu = menu; }

    BOOST_DESCRIBE_CLASS(UnlockRoom, (Room), (), (), ())
};

}  // namespace game
