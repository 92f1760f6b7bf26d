#pragma once

#include "engine/scene/Component.h"

namespace game {

class IAdditionalPageSelectable;

/// What the binder asks of the leaderboard on its back page.
class AbstractLeaderboardPage : public engine::Component {
public:
    /// The page beside it, which is part of the same binder; set before each request.
    IAdditionalPageSelectable* PageForAdditionalSelectable = nullptr;
    /// Rows that arrive are held back until `TryDisplayLeaderboard`.
    bool WaitBeforeDisplaying = false;

    virtual void ClearLeaderboardDisplay(bool cleanupExistingRequests, bool hideEntireView) = 0;
    virtual void Populate(const std::string& missionID, bool friends, bool userInteraction) = 0;
    virtual void PopulateWithCurrentRecord(bool friends) = 0;
    virtual void TryDisplayLeaderboard() = 0;

    BOOST_DESCRIBE_CLASS(AbstractLeaderboardPage, (engine::Component), (), (), ())
};

}  // namespace game
