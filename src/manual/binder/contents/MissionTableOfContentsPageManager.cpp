#include "manual/binder/contents/MissionTableOfContentsPageManager.h"

#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "flow/states/SetupState.h"
#include "input/QvInputManager.h"
#include "input/pointer/DoubleClick.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsMissionEntry.h"
#include "manual/binder/contents/MissionTableOfContentsPage.h"
#include "manual/binder/contents/MissionTableOfContentsToCEntry.h"
#include "mods/loading/ModManager.h"
#include "platform/localization/Localization.h"
#include "progress/DemoManager.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

const engine::Logger pageManagerLog("MissionTableOfContentsPageManager");

/// Every table is laid out from it, so that the ticks lie as they lay the last time.
constexpr int LAYOUT_SEED = 33;

TableOfContentsMetaData OwnTable() {
    const DemoSettings& demo = DemoManager::Instance().Settings;
    if (demo.CustomToC == DemoSettings::CustomTableOfContents::Conference) {
        TableOfContentsMetaData table{.ID = "toc_conference", .DisplayNameTerm = "BombBinder/ConferenceToCName"};
        table.AddSection(demo.ConferenceToCSectionName,
                         {"firsttime", "onestepup", "giantleap", "fiendish", "iamhardcore"}, /*forceUnlock=*/true);
        return table;
    }
    return {.ID = "toc_basegame",
            .DisplayNameTerm = "Missions/DefaultToCName",
            .Sections = MissionManager::Instance().MissionDB.TableOfContents.Sections};
}

std::vector<TableOfContentsMetaData> MissionTables() {
    std::vector<TableOfContentsMetaData> tables{OwnTable()};
    if (const ModManager* mods = ModManager::Instance; mods && mods->AreModsEnabled())
        for (const auto& table : mods->ModMissionToCs)
            if (table) tables.push_back(*table);
    return tables;
}

}  // namespace

ENGINE_REGISTER(MissionTableOfContentsPageManager);

void MissionTableOfContents::ClearPages() {
    for (; !Pages.empty(); Pages.pop_back()) engine::Destroy(&Pages.back()->Owner());
}

void MissionTableOfContentsPageManager::Init(bool force) {
    if (force || !inited) ForceFullRefresh();
}

void MissionTableOfContentsPageManager::ForceFullRefresh() {
    if (!std::exchange(inited, true))
        Localization::OnLocalizeEvent.Add(this, &MissionTableOfContentsPageManager::ForceFullRefresh);
    for (MissionTableOfContents& table : tableOfContentsList) table.ClearPages();
    tableOfContentsList.clear();

    std::vector<TableOfContentsMetaData> tables = MissionTables();
    hasMultipleToCs = tables.size() > 1;
    for (TableOfContentsMetaData& table : tables)
        tableOfContentsList.push_back(CreateTable(std::move(table), /*isMissionList=*/true));
    if (hasMultipleToCs) AddTopLevelList();

    currentCustomToC = DemoManager::Instance().Settings.CustomToC;
    const int table = std::clamp<int>(SetupState::LastBombBinderTOCIndex, 0, std::ssize(tableOfContentsList) - 1);
    const int pageCount = std::ssize(tableOfContentsList[table].Pages);
    ShowPage(table, std::clamp(SetupState::LastBombBinderTOCPage, 0, pageCount - 1), /*playSound=*/false);
}

MissionTableOfContents MissionTableOfContentsPageManager::CreateTable(TableOfContentsMetaData tocData,
                                                                      bool isMissionList) {
    std::erase_if(tocData.Sections, [](const SectionMetaData& section) { return section.MissionIDs.empty(); });
    if (tocData.Sections.empty()) {
        pageManagerLog.Warn("TableOfContentsMetaData ({0}) does not contain valid sections.", tocData.ID);
        tocData.Sections = {
            {.TitleTerm = "BombBinder/error_noSectionsDefined", .MissionIDs = {""}, .IsUnlocked = true}};
    }
    return {tocData.ID, tocData.DisplayNameTerm, CreatePages(tocData, isMissionList)};
}

MissionTableOfContentsPageManager::Pages MissionTableOfContentsPageManager::CreatePages(
    const TableOfContentsMetaData& tocData, bool isMissionList) {
    MissionTableOfContentsMissionEntry::TiltRandom.Seed(LAYOUT_SEED);
    Pages pages;
    for (std::optional next = MissionTableOfContentsPage::Place{}; next;) {
        // Filled at the top of the scene: texts take their terms only while active, and the binder may be hidden.
        MissionTableOfContentsPage& page = engine::Instantiate(*MissionListPageTemplate);
        const SectionMetaData& section = tocData.Sections[next->Section];
        page.Owner().Name = fmt::format("TableOfContentsPage {0} {1} (Section: {2} \"{3}\")", tocData.ID, pages.size(),
                                        section.SectionNum, section.TitleTerm);
        page.PageManager = this;
        next = page.PopulatePage(tocData, *next, isMissionList);
        page.ShowButtons(!pages.empty() || (isMissionList && hasMultipleToCs), next.has_value());
        page.Owner().SetActive(false);
        page.Owner().SetParent(&Owner(), engine::Keep::LocalPose);
        page.SetupSelectable(*BombBinder->Selectable);
        pages.push_back(&page);
    }
    for (int i = 0; i < std::ssize(pages); ++i) pages[i]->ShowHead(tocData.DisplayNameTerm, i + 1, std::ssize(pages));
    return pages;
}

void MissionTableOfContentsPageManager::AddTopLevelList() {
    std::vector<std::string> ids;
    for (const MissionTableOfContents& table : tableOfContentsList) ids.push_back(table.ToCID);
    TableOfContentsMetaData list{.ID = "toc_toplevel", .DisplayNameTerm = "BombBinder/ParentToCName"};
    list.AddSection(list.DisplayNameTerm, std::move(ids), /*forceUnlock=*/true);
    MissionTableOfContents topLevel = CreateTable(std::move(list), /*isMissionList=*/false);

    for (const MissionTableOfContents& table : tableOfContentsList) {
        for (const MissionTableOfContentsPage* listPage : topLevel.Pages) {
            const MissionTableOfContentsToCEntry* line = listPage->GetToCEntry(table.ToCID);
            if (!line) continue;
            line->Selectable->Children = {table.Pages.front()->Selectable};
            for (const MissionTableOfContentsPage* page : table.Pages) page->Selectable->Parent = line->Selectable;
        }
    }
    tableOfContentsList.insert(tableOfContentsList.begin(), std::move(topLevel));
}

void MissionTableOfContentsPageManager::RefreshEntries() const {
    for (const MissionTableOfContents& table : tableOfContentsList)
        for (const MissionTableOfContentsPage* page : table.Pages) page->RefreshCompletionOfEntries();
}

void MissionTableOfContentsPageManager::ShowPage(int tocIndex, int pageNum, bool playSound) {
    if (currentCustomToC != DemoManager::Instance().Settings.CustomToC) {
        pageManagerLog.Debug("Custom ToC contents changed, rebuilding.");
        ForceFullRefresh();
        tocIndex = pageNum = 0;
    }
    const MissionTableOfContentsPage* shown = GetPage(tocIndex, pageNum);
    if (!shown) return;
    pageManagerLog.Debug("Showing ToC {0} page {1}.", tocIndex, pageNum);
    const bool isBack = std::pair(tocIndex, pageNum) < std::pair(currentToCIndex, currentPageIndex);
    currentToCIndex = tocIndex;
    currentPageIndex = pageNum;

    for (const MissionTableOfContents& table : tableOfContentsList)
        for (const MissionTableOfContentsPage* page : table.Pages) page->Owner().SetActive(page == shown);
    Selectable& parent = *shown->Selectable->Parent;
    parent.Children = {shown->Selectable};
    parent.LastSelectedChild = nullptr;
    if (playSound) BombBinder->PlayPageTurn(isBack ? game::BombBinder::Turn::Back : game::BombBinder::Turn::Forward);
}

void MissionTableOfContentsPageManager::ShowLastViewedPage(bool select) {
    ShowPage(currentToCIndex, currentPageIndex, /*playSound=*/false);
    if (IsTopLevelListCurrent()) return;
    if (select) QvInputManager::Instance->Select(CurrentToCPage()->Selectable->GetCurrentChild());
    SelectableArea* cover = BombBinder->Selectable->SelectableArea;
    if (cover && !QvInputManager::IsMotionControlMode()) cover->DeactivateSelectableArea();
}

void MissionTableOfContentsPageManager::ShowToC(const std::string& tocID) {
    DoubleClick::Ignore();
    if (const MissionTableOfContents* table = GetToC(tocID))
        ShowPage(table - tableOfContentsList.data(), 0, /*playSound=*/true);
}

void MissionTableOfContentsPageManager::ShowNextPage() {
    ShowPage(currentToCIndex, currentPageIndex + 1, /*playSound=*/true);
    SelectPagingButton(*CurrentToCPage()->NextButton, *CurrentToCPage()->PreviousButton);
}

void MissionTableOfContentsPageManager::ShowPreviousPage() {
    if (currentPageIndex > 0) {
        ShowPage(currentToCIndex, currentPageIndex - 1, /*playSound=*/true);
        return SelectPagingButton(*CurrentToCPage()->PreviousButton, *CurrentToCPage()->NextButton);
    }
    if (QvInputManager::IsMotionControlMode())
        QvInputManager::Instance->Select(&CurrentToCPage()->PreviousButton->NeedComponent<Selectable>());
    QvInputManager::Instance->HandleCancel();
}

void MissionTableOfContentsPageManager::SelectPagingButton(const engine::GameObject& preferred,
                                                           const engine::GameObject& other) const {
    const engine::GameObject& button = preferred.IsActiveSelf() ? preferred : other;
    if (button.IsActiveSelf())
        QvInputManager::Instance->Select(&button.NeedComponent<Selectable>());
    else
        pageManagerLog.Error("Both next and previous buttons on new page are inactive!");
}

void MissionTableOfContentsPageManager::HandlePageCancel() {
    if (currentToCIndex == 0) return;
    // The selection climbs to the table's line, so it is the page with that line that has to show.
    const std::string& left = tableOfContentsList[currentToCIndex].ToCID;
    const Pages& list = tableOfContentsList.front().Pages;
    const auto page = std::ranges::find_if(list, [&left](const auto& each) { return each->GetToCEntry(left); });
    ShowPage(0, page - list.begin(), /*playSound=*/true);
}

MissionTableOfContentsPage* MissionTableOfContentsPageManager::GetPage(int tocIndex, int pageNum) const {
    if (tocIndex < 0 || tocIndex >= std::ssize(tableOfContentsList)) return nullptr;
    const Pages& pages = tableOfContentsList[tocIndex].Pages;
    return pageNum >= 0 && pageNum < std::ssize(pages) ? pages[pageNum].Get() : nullptr;
}

const MissionTableOfContents* MissionTableOfContentsPageManager::GetToC(const std::string& tocID) const {
    const auto table = std::ranges::find(tableOfContentsList, tocID, &MissionTableOfContents::ToCID);
    return table != tableOfContentsList.end() ? &*table : nullptr;
}

MissionTableOfContentsMissionEntry* MissionTableOfContentsPageManager::GetMissionEntry(
    const std::string& missionID) const {
    int tocIndex = 0, pageIndex = 0;
    MissionTableOfContentsMissionEntry* entry = nullptr;
    FindMissionInBinder(missionID, tocIndex, pageIndex, entry);
    return entry;
}

bool MissionTableOfContentsPageManager::FindMissionInBinder(const std::string& missionID, int& tocIndex, int& pageIndex,
                                                            MissionTableOfContentsMissionEntry*& entry) const {
    for (tocIndex = 0; tocIndex < std::ssize(tableOfContentsList); ++tocIndex) {
        for (pageIndex = 0; const auto* page = GetPage(tocIndex, pageIndex); ++pageIndex) {
            entry = page->GetMissionEntry(missionID);
            if (entry) return true;
        }
    }
    tocIndex = pageIndex = -1;
    entry = nullptr;
    return false;
}

MissionTableOfContentsToCEntry* MissionTableOfContentsPageManager::GetToCEntry(const std::string& tocID) const {
    for (const MissionTableOfContents& table : tableOfContentsList)
        for (const MissionTableOfContentsPage* page : table.Pages)
            if (MissionTableOfContentsToCEntry* entry = page->GetToCEntry(tocID)) return entry;
    return nullptr;
}

}  // namespace game
