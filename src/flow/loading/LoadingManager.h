#pragma once

namespace game {

/// The title screen's part of the start-up.
class LoadingManager {
public:
    /// True from the title screen's creation until a player engages.
    static inline bool IsAwaitingUserAtEngagementScreen = false;
};

}  // namespace game
