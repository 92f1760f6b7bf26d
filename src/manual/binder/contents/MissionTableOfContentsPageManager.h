#pragma once

#include "engine/scene/Component.h"
#include "progress/DemoSettings.h"

namespace game {

class BombBinder;
class MissionTableOfContentsMissionEntry;
class MissionTableOfContentsPage;
class MissionTableOfContentsToCEntry;
struct TableOfContentsMetaData;

/// One table of contents, laid out on its pages.
struct MissionTableOfContents {
    std::string ToCID;
    std::string DisplayNameTerm;
    std::vector<engine::Ptr<MissionTableOfContentsPage>> Pages;  ///< at least one

    void ClearPages();
};

/// Lays the tables of contents out and turns their pages: the game's own or a demonstration's, and those of mods.
/// Where there is more than one, a top-level list of them comes first, as table 0.
class MissionTableOfContentsPageManager : public engine::Component {
public:
    using Pages = std::vector<engine::Ptr<MissionTableOfContentsPage>>;

    engine::Ptr<MissionTableOfContentsPage> MissionListPageTemplate;
    engine::Ptr<game::BombBinder> BombBinder;

    /// Builds the tables; a second time only by force. From then on they follow the language.
    void Init(bool force);
    /// Builds them anew. Locks are read only here.
    void ForceFullRefresh();
    /// Brings the ticks up to date.
    void RefreshEntries() const;

    /// Makes that page the current one, and hides all others.
    void ShowPage(int tocIndex, int pageNum, bool playSound);
    void ShowLastViewedPage(bool select);
    void ShowToC(const std::string& tocID);
    void ShowNextPage();
    /// From a table's first page it leads to the top-level list.
    void ShowPreviousPage();
    /// A table is being left.
    void HandlePageCancel();

    int GetCurrentPage() const { return currentPageIndex; }
    int GetCurrentToCIndex() const { return currentToCIndex; }
    bool IsTopLevelListCurrent() const { return hasMultipleToCs && currentToCIndex == 0; }
    const Pages& CurrentPages() const { return tableOfContentsList.at(currentToCIndex).Pages; }
    MissionTableOfContentsPage* CurrentToCPage() const { return GetPage(currentToCIndex, currentPageIndex); }
    MissionTableOfContentsPage* GetPage(int tocIndex, int pageNum) const;
    const MissionTableOfContents* GetToC(const std::string& tocID) const;

    MissionTableOfContentsMissionEntry* GetMissionEntry(const std::string& missionID) const;
    MissionTableOfContentsToCEntry* GetToCEntry(const std::string& tocID) const;
    /// Gives -1, -1 and none for a mission that no table lists.
    bool FindMissionInBinder(const std::string& missionID, int& tocIndex, int& pageIndex,
                             MissionTableOfContentsMissionEntry*& entry) const;

private:
    MissionTableOfContents CreateTable(TableOfContentsMetaData tocData, bool isMissionList);
    Pages CreatePages(const TableOfContentsMetaData& tocData, bool isMissionList);
    void AddTopLevelList();
    /// The selection stays on a paging button, so that one can press on.
    void SelectPagingButton(const engine::GameObject& preferred, const engine::GameObject& other) const;

    std::vector<MissionTableOfContents> tableOfContentsList;
    bool hasMultipleToCs = false;
    int currentToCIndex = 0;
    int currentPageIndex = 0;
    DemoSettings::CustomTableOfContents currentCustomToC = DemoSettings::CustomTableOfContents::None;
    bool inited = false;

    BOOST_DESCRIBE_CLASS(MissionTableOfContentsPageManager, (engine::Component), (MissionListPageTemplate, BombBinder),
                         (), ())
};

}  // namespace game
