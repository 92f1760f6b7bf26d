#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Has its scene opened through the game's start-up, as one with a `SceneManager` is: the player's files, the rules,
/// the player with the camera, the input manager and the music are there. It lifts the darkness that this ends in. The
/// eyes are at the origin.
class AfterStartUp : public engine::Component {
public:
    bool IsSeated = false;  ///< puts the eyes above the origin, as at a table

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(AfterStartUp, (engine::Component), (IsSeated), (), ())
};

}  // namespace game
