#include "menus/results/LeaderboardPage.h"

#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "manual/binder/BombBinderLeaderboardEntry.h"
#include "manual/binder/IAdditionalPageSelectable.h"
#include "menus/animation/MenuAnimationHelper.h"
#include "platform/localization/Localization.h"
#include "platform/services/AbstractServices.h"
#include "platform/services/LeaderboardRequest.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/RecordManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

const engine::Logger leaderboardPageLog("LeaderboardPage");

/// Of the joined grid: one for each entry, and the last for the buttons.
constexpr int SELECTABLE_ROWS = LeaderboardCommon::MAX_LEADERBOARD_ENTRIES_TO_SHOW + 1;

void SetPressable(Selectable& node, bool pressable) {
    if (pressable) {
        node.CreateSelectableArea();
        node.SelectableArea->ActivateSelectableArea();
    } else if (node.SelectableArea) {
        node.SelectableArea->DeactivateSelectableArea();
        node.SetHighlight(false);
    }
}

}  // namespace

ENGINE_REGISTER(LeaderboardSelectable);
ENGINE_REGISTER(LeaderboardPage);

void LeaderboardSelectable::OnCreated() {
    NeedComponent<Selectable>().OnInteract.Add(this, &LeaderboardSelectable::OnInteract);
}

bool LeaderboardSelectable::OnInteract() {
    if (Entry) AbstractServices::Instance().ShowUserInfo(*Entry);
    return false;
}

void LeaderboardPage::Populate(const std::string& missionID, bool friends, bool userInteraction) {
    Request(missionID, friends, std::nullopt, userInteraction);
}

void LeaderboardPage::PopulateWithCurrentRecord(bool friends) {
    CleanupOldLeaderboardRequest();
    SetFriendsOnly(friends);
    const auto record = RecordManager::Instance().GetCurrentRecord();
    if (!record)
        return leaderboardPageLog.Error(
            "Trying to populate leaderboard with current record, but there is no current record.");
    if (!MissionManager::Instance().GetMission(record->MissionID)) return;
    std::optional<int> newScore;
    if (record->Result == GameResultEnum::Defused) newScore = record->LeaderboardScore();
    Request(record->MissionID, friends, newScore, /*userInteraction=*/false);
}

void LeaderboardPage::Request(const std::string& missionID, bool friends, std::optional<int> newScore,
                              bool userInteraction) {
    CleanupOldLeaderboardRequest();
    SetFriendsOnly(friends);
    lastMissionID = missionID;
    currentRequest = std::make_shared<LeaderboardListRequest>(this, missionID, friends, newScore, userInteraction);
    currentRequest->OnRecievedLeaderboard.Add(this, &LeaderboardPage::OnRecievedLeaderboard);
    currentRequest->OnLeaderboardError.Add(this, &LeaderboardPage::OnLeaderboardError);
    AbstractServices::Instance().LeaderboardMediator().MakeRequest(currentRequest);
}

void LeaderboardPage::CleanupOldLeaderboardRequest() {
    if (currentRequest) AbstractServices::Instance().LeaderboardMediator().IgnoreAllResponses(this);
    currentRequest.reset();
    heldRows.reset();
}

void LeaderboardPage::ClearLeaderboardDisplay(bool cleanupExistingRequests, bool hideEntireView) {
    if (cleanupExistingRequests) CleanupOldLeaderboardRequest();
    for (BombBinderLeaderboardEntry* row : DisplayEntries) row->Hide();
    if (!hideEntireView) return;
    MenuAnimationHelper::CancelAndCompleteAnimations(*AnimationRoot);
    RemoveSelectables();
    Owner().SetActive(false);
}

void LeaderboardPage::OnRecievedLeaderboard(const std::vector<LeaderboardEntry>& entries, int totalNumberOnServer) {
    CleanupOldLeaderboardRequest();
    Display({entries, totalNumberOnServer});
}

void LeaderboardPage::OnLeaderboardError(const std::string& locTerm) {
    CleanupOldLeaderboardRequest();
    if (!Owner().IsActiveSelf()) return;
    Localization::SetTerm(locTerm, ErrorText->Owner());
    ShowListOrError(/*error=*/true);
}

void LeaderboardPage::TryDisplayLeaderboard() {
    WaitBeforeDisplaying = false;
    if (std::optional<Rows> rows = std::exchange(heldRows, std::nullopt)) Display(std::move(*rows));
}

void LeaderboardPage::Display(Rows rows) {
    if (rows.Entries.empty() || !PlayerSettingsManager::Instance().PlayerSettings().ShowLeaderBoards) {
        leaderboardPageLog.Info("Empty leaderboard returned. Not showing leaderboard.");
        return ClearLeaderboardDisplay(/*cleanupExistingRequests=*/false, /*hideEntireView=*/false);
    }
    if (WaitBeforeDisplaying) {
        heldRows = std::move(rows);
        return;
    }
    const bool wasHidden = !Owner().IsActiveSelf();
    Owner().SetActive(true);
    FillRows(rows);
    if (!AbstractServices::Instance().SupportsLeaderboardNameSelection()) rows.Entries.clear();
    ShowListOrError(/*error=*/false, rows.Entries);
    if (wasHidden) MenuAnimationHelper::CancelAndAnimateIn(*AnimationRoot);
}

void LeaderboardPage::FillRows(const Rows& rows) const {
    const bool inPercent = AbstractServices::Instance().UsePercentageRanks();
    for (std::size_t i = 0; i < DisplayEntries.size(); ++i) {
        DisplayEntries[i]->Owner().SetActive(i < rows.Entries.size());
        if (i >= rows.Entries.size()) continue;
        const LeaderboardEntry& entry = rows.Entries[i];
        DisplayEntries[i]->SetData(inPercent ? PercentageRank(entry.Rank, rows.TotalNumberOnServer) : entry.Rank,
                                   FormatName(entry.Name), FormatTime(entry.Score), entry.IsMe);
    }
}

void LeaderboardPage::ShowListOrError(bool error, const std::vector<LeaderboardEntry>& selectableEntries) {
    ListObjects->SetActive(!error);
    ErrorObjects->SetActive(error);
    const char* otherView = FriendsOnly() ? "BombBinder/leaderboard_viewall" : "BombBinder/leaderboard_viewfriends";
    Localization::SetTerm(error ? "BombBinder/leaderboard_retry" : otherView, ButtonLabel->Owner());
    AddSelectables(error, selectableEntries);
}

bool LeaderboardPage::ButtonPressed() {
    if (ListObjects->IsActiveInHierarchy()) {
        SetFriendsOnly(!FriendsOnly());
        ShowListOrError(/*error=*/false);
    } else if (ErrorObjects->IsActiveInHierarchy() && !currentRequest) {
        leaderboardPageLog.Info("Retrying leaderboard request...");
    } else {
        return false;
    }
    ClearLeaderboardDisplay(/*cleanupExistingRequests=*/true, /*hideEntireView=*/false);
    Populate(lastMissionID, FriendsOnly(), /*userInteraction=*/true);
    return false;
}

// The neighbour's buttons move to the last row, and this page gets a new column to their left.
void LeaderboardPage::AddSelectables(bool error, const std::vector<LeaderboardEntry>& selectableEntries) {
    if (!PageForAdditionalSelectable) return;
    if (!initialGrid) JoinGrid();
    Selectable& parent = *initialGrid->Node;
    const int formerCount = static_cast<int>(initialGrid->Children.size());
    const int firstFormer = SELECTABLE_ROWS * (formerCount + 1) - formerCount;
    parent.ChildRowLength = initialGrid->RowLength + 1;
    parent.DefaultSelectableIndex = firstFormer + initialGrid->DefaultIndex;
    parent.Children.assign(firstFormer, nullptr);
    parent.Children.insert(parent.Children.end(), initialGrid->Children.begin(), initialGrid->Children.end());

    const auto offer = [&parent](Selectable& node, std::size_t cell, bool isOffered) {
        SetPressable(node, isOffered);
        if (!isOffered) return;
        node.Parent = &parent;
        parent.Children.at(cell) = &node;
    };
    for (std::size_t i = 0; i < DisplayEntries.size(); ++i) {
        Selectable& row = *DisplayEntries[i]->Selectable;
        if (i < selectableEntries.size()) row.NeedComponent<LeaderboardSelectable>().Entry = selectableEntries[i];
        offer(row, i * parent.ChildRowLength, i < selectableEntries.size());
    }
    const bool hasButton = error || AbstractServices::Instance().SupportsGlobalAndFriendsLeaderboards();
    Button->Owner().SetActive(hasButton);
    offer(*Button, firstFormer - 1, hasButton);
    parent.Init();
}

void LeaderboardPage::JoinGrid() {
    Selectable& parent = *PageForAdditionalSelectable->ParentSelectable();
    initialGrid = Grid{&parent, parent.Children, parent.ChildRowLength, parent.DefaultSelectableIndex};
    Button->OnInteract.Add(this, &LeaderboardPage::ButtonPressed);
    if (const std::function<bool()> onCancel = PageForAdditionalSelectable->OnCancel())
        for (Selectable* node : OwnSelectables()) node->OnCancel.Add(this, onCancel);
}

void LeaderboardPage::RemoveSelectables() {
    const std::optional<Grid> grid = std::exchange(initialGrid, std::nullopt);
    if (!grid) return;
    Button->OnInteract.Remove(this);
    for (Selectable* node : OwnSelectables()) {
        node->OnCancel.Remove(this);
        SetPressable(*node, false);
        if (auto* row = node->GetComponent<LeaderboardSelectable>()) row->Entry.reset();
    }
    grid->Node->Children = grid->Children;
    grid->Node->ChildRowLength = grid->RowLength;
    grid->Node->DefaultSelectableIndex = grid->DefaultIndex;
    grid->Node->Init();
}

std::vector<Selectable*> LeaderboardPage::OwnSelectables() const {
    std::vector<Selectable*> nodes{Button.Get()};
    for (const BombBinderLeaderboardEntry* row : DisplayEntries) nodes.push_back(row->Selectable);
    return nodes;
}

bool LeaderboardPage::FriendsOnly() {
    return AbstractServices::Instance().LeaderboardsShowFriends;
}

void LeaderboardPage::SetFriendsOnly(bool friends) const {
    AbstractServices::Instance().LeaderboardsShowFriends = friends;
    Localization::SetTerm(friends ? "BombBinder/leaderboard_friendsonly" : "BombBinder/leaderboard_allplayers",
                          Subtitle->Owner());
}

int LeaderboardPage::PercentageRank(int rank, int total) {
    if (rank == 1) return 1;
    const float share = static_cast<float>(rank) / static_cast<float>(std::max(total, 1));
    return static_cast<int>(std::clamp(std::ceil(share * 100), 1.0f, 100.0f));
}

std::string LeaderboardPage::FormatName(const std::string& name) {
    constexpr std::string_view ELLIPSIS = "...";
    std::vector<std::size_t> starts;  // of its characters, in bytes of UTF-8
    for (std::size_t i = 0; i < name.size(); ++i)
        if ((name[i] & 0xc0) != 0x80) starts.push_back(i);
    std::string shown = name;
    if (std::ssize(starts) > LeaderboardCommon::MAX_NAME_LENGTH)
        shown.replace(starts[LeaderboardCommon::MAX_NAME_LENGTH - ELLIPSIS.size()], name.size(), ELLIPSIS);
    // A stranger chose it. An invisible joiner keeps it from being read as a tag.
    for (std::size_t at = shown.find('<'); at != std::string::npos; at = shown.find('<', at + 1))
        shown.insert(at + 1, "\u2060");
    return shown;
}

std::string LeaderboardPage::FormatTime(int milliseconds) {
    const int time = std::max(milliseconds, 0);
    const long hundredths = std::min(std::lrint(time % 1000 / 10.0), 99L);
    return fmt::format("{0}:{1:02}{3}{2:02}", time / 60000, time / 1000 % 60, hundredths,
                       Localization::GetDecimalSeparator());
}

}  // namespace game
