#pragma once

#include "menus/results/ResultPage.h"

namespace engine {
class Animator;
}

namespace game {

class CrosshairOccluder;
class LeaderboardPage;
class MissionDetailPage;
class MissionTableOfContentsPageManager;
class TutorialDetailPage;

/// The ring binder from which missions are chosen, and in which their results are read. It shows one page at a time
/// on its right side, and a leaderboard on its left. docs/binder.md tells how the parts meet.
class BombBinder : public engine::Component {
public:
    enum class Turn { Forward, Back };

    engine::Ptr<game::MissionTableOfContentsPageManager> MissionTableOfContentsPageManager;
    engine::Ptr<game::MissionDetailPage> MissionDetailPage;
    engine::Ptr<game::TutorialDetailPage> TutorialDetailPage;
    engine::Ptr<ResultPage> ResultDefusedPage;
    engine::Ptr<ResultPage> ResultExplodedPage;
    engine::Ptr<ResultPage> ResultFreeplayDefusedPage;
    engine::Ptr<ResultPage> ResultFreeplayExplodedPage;
    engine::Ptr<ResultPage> ResultTournamentPage;
    engine::Ptr<engine::GameObject> BackPage;
    engine::Ptr<game::LeaderboardPage> LeaderboardPage;
    engine::Ptr<BombBinderStamp> StampTemplate;
    engine::Ptr<game::Selectable> Selectable;  ///< the root of its pages
    /// Keeps the pointer from what lies behind the open binder.
    engine::Ptr<CrosshairOccluder> FrontCoverOccluder;
    /// Swings a sheet over the rings at the triggers "Forward" and "Back".
    engine::Ptr<engine::Animator> Leaf;
    bool CloseOnLetGo = true;

    /// A detail page has been left.
    bool HasShownMissionDetailOnce = false;

    /// The table of contents, where it was last looked at.
    void ShowInitialPage(bool select);
    /// The parent is the node of the line that was chosen.
    void ShowMissionDetail(const std::string& missionID, game::Selectable& parent);
    void ShowTutorialDetail(const std::string& missionID, game::Selectable& parent);

    void ShowResultDefused(ResultPage::OnDismissEvent onDismiss);
    void ShowResultExploded(ResultPage::OnDismissEvent onDismiss);
    void ShowResultFreeplayDefused(ResultPage::OnDismissEvent onDismiss);
    void ShowResultFreeplayExploded(ResultPage::OnDismissEvent onDismiss);
    void ShowResultTournamentPage(ResultPage::OnDismissEvent onDismiss);

    /// Exactly that page, or none.
    void ShowPage(engine::GameObject* page);
    /// The sound and the sight of a page being turned.
    void PlayPageTurn(Turn turn) const;

    bool IsOpen() const { return isOpen; }
    void OpenCover() { SetOpen(true); }
    void CloseCover() { SetOpen(false); }
    bool PickUp();
    void OnLetGo();
    /// In a tracked hand the binder is like a real one, and stays at the page where it was closed.
    static bool ShouldResetContentsOnClose();
    /// The animation calls it when the cover has come down.
    void HideContents();

private:
    void OnCreated() override;

    void SetOpen(bool open);
    bool HasBackPage(const engine::GameObject* page) const;
    void ShowResult(ResultPage& page, ResultPage::OnDismissEvent onDismiss, float delay);
    void ClearLeaderboard() const;
    void RequestLeaderboardOfRound(ResultPage& page) const;

    bool isOpen = false;
    engine::Ptr<engine::GameObject> lastPageShown;

    BOOST_DESCRIBE_CLASS(BombBinder, (engine::Component),
                         (MissionTableOfContentsPageManager, MissionDetailPage, TutorialDetailPage, ResultDefusedPage,
                          ResultExplodedPage, ResultFreeplayDefusedPage, ResultFreeplayExplodedPage,
                          ResultTournamentPage, BackPage, LeaderboardPage, StampTemplate, Selectable,
                          FrontCoverOccluder, Leaf, CloseOnLetGo, HideContents),
                         (), ())
};

}  // namespace game
