#include "manual/binder/BombBinder.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "input/CrosshairOccluder.h"
#include "input/QvInputManager.h"
#include "input/pointer/DoubleClick.h"
#include "manual/binder/MissionDetailPage.h"
#include "manual/binder/TutorialDetailPage.h"
#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"
#include "manual/binder/contents/MissionTableOfContentsPage.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "menus/results/LeaderboardPage.h"
#include "platform/services/AbstractServices.h"
#include "progress/DemoManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

/// Seconds for which the page of a defused bomb takes no press.
constexpr float OPEN_TIME = 1;

}  // namespace

ENGINE_REGISTER(BombBinder);

void BombBinder::OnCreated() {
    Selectable->OnInteract.Add(this, &BombBinder::PickUp);
    NeedComponent<FloatingHoldable>().OnLetGo.Add(this, &BombBinder::OnLetGo);
}

void BombBinder::ShowPage(engine::GameObject* page) {
    DoubleClick::Ignore();
    const std::initializer_list<const engine::Component*> pages = {MissionTableOfContentsPageManager,
                                                                   MissionDetailPage,
                                                                   TutorialDetailPage,
                                                                   ResultDefusedPage,
                                                                   ResultExplodedPage,
                                                                   ResultFreeplayDefusedPage,
                                                                   ResultFreeplayExplodedPage,
                                                                   ResultTournamentPage};
    for (const engine::Component* each : pages) each->Owner().SetActive(&each->Owner() == page);
    BackPage->SetActive(HasBackPage(page));
    if (page) lastPageShown = page;
}

bool BombBinder::HasBackPage(const engine::GameObject* page) const {
    if (!page || page == &ResultTournamentPage->Owner()) return false;
    if (!page->GetComponent<ResultPage>()) return true;
    return AbstractServices::Instance().LeaderboardsAvailable() &&
           PlayerSettingsManager::Instance().PlayerSettings().ShowLeaderBoards;
}

void BombBinder::PlayPageTurn(Turn turn) const {
    engine::Audio::PlayAt("pageturnbinder", Owner().Position());
    if (isOpen) Leaf->SetTrigger(turn == Turn::Forward ? "Forward" : "Back");
}

void BombBinder::ShowInitialPage(bool select) {
    if (!Owner().IsActiveInHierarchy()) return;
    ShowPage(&MissionTableOfContentsPageManager->Owner());
    MissionTableOfContentsPageManager->ShowLastViewedPage(select);

    const DemoSettings& demo = DemoManager::Instance().Settings;
    int table = 0, page = 0;
    MissionTableOfContentsMissionEntry* line = nullptr;
    if (demo.ShowFirstTimeMissionOnInitialBombBinderPickup && !HasShownMissionDetailOnce &&
        MissionTableOfContentsPageManager->FindMissionInBinder(MissionManager::FIRST_MISSION_ID, table, page, line)) {
        // What it leads back to must be a table that lists missions.
        if (MissionTableOfContentsPageManager->IsTopLevelListCurrent())
            MissionTableOfContentsPageManager->ShowPage(table, page, /*playSound=*/false);
        ShowMissionDetail(line->MissionID, *line->Selectable);
    }
    if (!select) HideContents();
    ClearLeaderboard();
}

void BombBinder::ShowMissionDetail(const std::string& missionID, game::Selectable& parent) {
    ShowPage(&MissionDetailPage->Owner());
    PlayPageTurn(Turn::Forward);
    MissionDetailPage->SetMission(MissionManager::Instance().GetMission(missionID), parent,
                                  MissionTableOfContentsPageManager->GetCurrentToCIndex(),
                                  MissionTableOfContentsPageManager->GetCurrentPage());
    ClearLeaderboard();
    LeaderboardPage->PageForAdditionalSelectable = MissionDetailPage;
    LeaderboardPage->WaitBeforeDisplaying = false;
    LeaderboardPage->Populate(missionID, AbstractServices::Instance().LeaderboardsShowFriends,
                              /*userInteraction=*/false);
}

void BombBinder::ShowTutorialDetail(const std::string& missionID, game::Selectable& parent) {
    ShowPage(&TutorialDetailPage->Owner());
    PlayPageTurn(Turn::Forward);
    TutorialDetailPage->SetMission(MissionManager::Instance().GetMission(missionID), parent,
                                   MissionTableOfContentsPageManager->GetCurrentToCIndex(),
                                   MissionTableOfContentsPageManager->GetCurrentPage());
    ClearLeaderboard();
}

void BombBinder::ShowResultDefused(ResultPage::OnDismissEvent onDismiss) {
    ShowResult(*ResultDefusedPage, std::move(onDismiss), OPEN_TIME);
    RequestLeaderboardOfRound(*ResultDefusedPage);
}

void BombBinder::ShowResultExploded(ResultPage::OnDismissEvent onDismiss) {
    ShowResult(*ResultExplodedPage, std::move(onDismiss), 0);
    RequestLeaderboardOfRound(*ResultExplodedPage);
}

void BombBinder::ShowResultFreeplayDefused(ResultPage::OnDismissEvent onDismiss) {
    ShowResult(*ResultFreeplayDefusedPage, std::move(onDismiss), OPEN_TIME);
    ClearLeaderboard();
}

void BombBinder::ShowResultFreeplayExploded(ResultPage::OnDismissEvent onDismiss) {
    ShowResult(*ResultFreeplayExplodedPage, std::move(onDismiss), 0);
    ClearLeaderboard();
}

void BombBinder::ShowResultTournamentPage(ResultPage::OnDismissEvent onDismiss) {
    ShowResult(*ResultTournamentPage, std::move(onDismiss), 0);
}

void BombBinder::ShowResult(ResultPage& page, ResultPage::OnDismissEvent onDismiss, float delay) {
    ShowPage(&page.Owner());
    page.ShowResultsPage(std::move(onDismiss), delay);
}

void BombBinder::ClearLeaderboard() const {
    LeaderboardPage->ClearLeaderboardDisplay(/*cleanupExistingRequests=*/true, /*hideEntireView=*/true);
}

void BombBinder::RequestLeaderboardOfRound(ResultPage& page) const {
    ClearLeaderboard();
    LeaderboardPage->PageForAdditionalSelectable = &page;
    LeaderboardPage->WaitBeforeDisplaying = true;
    LeaderboardPage->PopulateWithCurrentRecord(AbstractServices::Instance().LeaderboardsShowFriends);
}

bool BombBinder::PickUp() {
    if (ShouldResetContentsOnClose())
        ShowInitialPage(/*select=*/true);
    else
        ShowPage(lastPageShown);
    OpenCover();
    return true;
}

bool BombBinder::ShouldResetContentsOnClose() {
    return !QvInputManager::IsMotionControlMode();
}

void BombBinder::OnLetGo() {
    if (CloseOnLetGo) CloseCover();
}

void BombBinder::SetOpen(bool open) {
    isOpen = open;
    NeedComponent<engine::Animator>().SetBool("IsOpen", open);
    FrontCoverOccluder->Owner().SetActive(open);
}

void BombBinder::HideContents() {
    // Or their lines could be pressed through the cover.
    if (!isOpen) ShowPage(nullptr);
}

}  // namespace game
