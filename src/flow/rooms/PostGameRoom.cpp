#include "flow/rooms/PostGameRoom.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(PostGameRoom);

void PostGameRoom::ShowResult(OnDismissEvent handler) {
    onDismiss = std::move(handler);
}

void PostGameRoom::Dismiss(UserAction action) {
    if (onDismiss) onDismiss(action);
}

}  // namespace game
