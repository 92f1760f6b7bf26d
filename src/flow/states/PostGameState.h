#pragma once

#include "engine/scene/Component.h"

namespace game {

class PostGameRoom;

/// The room of results: closes the round's record, shows it, and leads on to a retry or back to the setup state.
class PostGameState : public engine::Component {
public:
    engine::Ptr<engine::GameObject> RoomTemplate;

    engine::Ptr<PostGameRoom> Room;

    void EnterState(bool success);
    /// The two ways out; false when one has already been taken.
    bool Restart();
    bool Retry();
    /// Bars both, for who leaves by another.
    bool BeginExit();

private:
    void OnCreated() override;

    bool isExiting = false;

    BOOST_DESCRIBE_CLASS(PostGameState, (engine::Component), (RoomTemplate), (), ())
};

}  // namespace game
