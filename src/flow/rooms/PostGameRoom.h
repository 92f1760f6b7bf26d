#pragma once

#include "flow/rooms/Room.h"

namespace game {

class ResultPanel;

/// The room in which the result of a round is shown: the cellar as the round has left it.
class PostGameRoom : public Room {
public:
    enum class UserAction { Continue, Retry };
    using OnDismissEvent = std::function<void(UserAction)>;

    /// The light configuration after an explosion; otherwise it is the default one.
    static constexpr const char* LIGHTS_EXPLODED_NAME = "Exploded";

    engine::Ptr<game::ResultPanel> ResultPanel;
    engine::Ptr<engine::GameObject> FloorLight;  ///< switched on with the room

    /// Shows the current record, and calls back with the player's choice.
    void ShowResult(OnDismissEvent onDismiss);

private:
    void OnCreated() override { FloorLight->SetActive(true); }

    BOOST_DESCRIBE_CLASS(PostGameRoom, (Room), (ResultPanel, FloorLight), (), ())
};

}  // namespace game
