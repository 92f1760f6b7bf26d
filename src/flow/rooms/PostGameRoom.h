#pragma once

#include "flow/rooms/Room.h"

namespace game {

/// The room in which the result of a round is shown.
class PostGameRoom : public Room {
public:
    enum class UserAction { Continue, Retry };
    using OnDismissEvent = std::function<void(UserAction)>;

    /// Shows the current record, and calls back with the player's choice.
    void ShowResult(OnDismissEvent onDismiss);
    void Dismiss(UserAction action);

private:
    OnDismissEvent onDismiss;

    BOOST_DESCRIBE_CLASS(PostGameRoom, (Room), (), (), ())
};

}  // namespace game
