#pragma once

#include "engine/text/Text.h"
#include "platform/services/LeaderboardCommon.h"

namespace game {

class BombBinderLeaderboardEntry;
class IAdditionalPageSelectable;
class LeaderboardListRequest;
class Selectable;

/// Lets a row of the leaderboard show its player, where the services can.
class LeaderboardSelectable : public engine::Component {
public:
    std::optional<LeaderboardEntry> Entry;

    bool OnInteract();

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(LeaderboardSelectable, (engine::Component), (), (), ())
};

/// A mission's leaderboard, on the left side of the binder. Its object is authored inactive, and stays so until rows
/// arrive. It lends its button and rows to the grid of the page beside it.
class LeaderboardPage : public engine::Component {
public:
    engine::Ptr<engine::Text> Subtitle;
    engine::Ptr<engine::GameObject> ListObjects;
    engine::Ptr<engine::GameObject> ErrorObjects;
    engine::Ptr<engine::Text> ErrorText;
    engine::Ptr<Selectable> Button;  ///< changes between friends and all players, or tries again
    engine::Ptr<engine::Text> ButtonLabel;
    std::vector<engine::Ptr<BombBinderLeaderboardEntry>> DisplayEntries;
    engine::Ptr<engine::GameObject> AnimationRoot;

    /// The page beside it, which is part of the same binder; set before each request.
    IAdditionalPageSelectable* PageForAdditionalSelectable = nullptr;
    /// Rows that arrive are held back until `TryDisplayLeaderboard`.
    bool WaitBeforeDisplaying = false;

    void Populate(const std::string& missionID, bool friends, bool userInteraction);
    /// The time of a defused bomb is submitted first.
    void PopulateWithCurrentRecord(bool friends);
    void ClearLeaderboardDisplay(bool cleanupExistingRequests, bool hideEntireView);
    void TryDisplayLeaderboard();

    /// From 1 to 100.
    static int PercentageRank(int rank, int total);
    static std::string FormatName(const std::string& name);
    /// "2:05.43" for 125,430.
    static std::string FormatTime(int milliseconds);

private:
    struct Rows {
        std::vector<LeaderboardEntry> Entries;
        int TotalNumberOnServer;
    };
    /// The neighbour's grid as it was before this page joined it.
    struct Grid {
        engine::Ptr<Selectable> Node;
        engine::OptionalPtrs<Selectable> Children;
        int RowLength;
        int DefaultIndex;
    };

    void OnDestroyed() override { CleanupOldLeaderboardRequest(); }

    void Request(const std::string& missionID, bool friends, std::optional<int> newScore, bool userInteraction);
    void CleanupOldLeaderboardRequest();
    void OnRecievedLeaderboard(const std::vector<LeaderboardEntry>& entries, int totalNumberOnServer);
    void OnLeaderboardError(const std::string& locTerm);
    void Display(Rows rows);
    void FillRows(const Rows& rows) const;
    void ShowListOrError(bool error, const std::vector<LeaderboardEntry>& selectableEntries = {});
    bool ButtonPressed();

    void AddSelectables(bool error, const std::vector<LeaderboardEntry>& selectableEntries);
    void JoinGrid();
    void RemoveSelectables();
    /// The button and every row.
    std::vector<Selectable*> OwnSelectables() const;

    static bool FriendsOnly();
    void SetFriendsOnly(bool friends) const;

    std::string lastMissionID;
    std::shared_ptr<LeaderboardListRequest> currentRequest;
    std::optional<Rows> heldRows;
    std::optional<Grid> initialGrid;

    BOOST_DESCRIBE_CLASS(LeaderboardPage, (engine::Component),
                         (Subtitle, ListObjects, ErrorObjects, ErrorText, Button, ButtonLabel, DisplayEntries,
                          AnimationRoot),
                         (), ())
};

}  // namespace game
