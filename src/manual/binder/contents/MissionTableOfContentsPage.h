#pragma once

#include <optional>

#include "engine/text/Text.h"

namespace game {

class MissionTableOfContentsEntry;
class MissionTableOfContentsHeaderEntry;
class MissionTableOfContentsMissionEntry;
class MissionTableOfContentsPageManager;
class MissionTableOfContentsToCEntry;
class Selectable;
struct SectionMetaData;
struct TableOfContentsMetaData;

/// One sheet of a table of contents: as many lines as fit, and the buttons that turn to its neighbours.
class MissionTableOfContentsPage : public engine::Component {
public:
    /// A line of a table, by position: an identifier may stand in it more than once.
    struct Place {
        std::size_t Section = 0;
        std::size_t Line = 0;
    };

    engine::Ptr<MissionTableOfContentsHeaderEntry> HeaderEntryTemplate;
    engine::Ptr<MissionTableOfContentsMissionEntry> MissionEntryTemplate;
    engine::Ptr<MissionTableOfContentsToCEntry> ToCEntryTemplate;
    engine::Ptr<engine::GameObject> EntryParent;  ///< the lines hang down from its origin
    float SectionPadding = 0;
    float BottomMargin = 0;  ///< the lowest y that a line may reach
    engine::Ptr<engine::Text> TitleText;
    engine::Ptr<engine::Text> PageNumberText;
    engine::Ptr<engine::GameObject> NextButton;
    engine::Ptr<engine::GameObject> PreviousButton;
    engine::Ptr<game::Selectable> Selectable;

    std::vector<engine::Ptr<MissionTableOfContentsEntry>> Entries;  ///< without the headers
    engine::Ptr<MissionTableOfContentsPageManager> PageManager;

    /// Answers where the next page begins, if one is needed. The page must be active.
    std::optional<Place> PopulatePage(const TableOfContentsMetaData& tocData, Place start, bool isMissionList);
    void ShowButtons(bool previous, bool next) const;
    void ShowHead(const std::string& titleTerm, int number, int count) const;
    /// Hangs the page below the parent, and lays its lines and buttons out on its grid.
    void SetupSelectable(game::Selectable& parent) const;
    void RefreshCompletionOfEntries() const;

    MissionTableOfContentsMissionEntry* GetMissionEntry(const std::string& missionID) const;
    MissionTableOfContentsToCEntry* GetToCEntry(const std::string& tocID) const;

private:
    void OnCreated() override;

    MissionTableOfContentsEntry& CreateHeader(const SectionMetaData& section, bool isContinued) const;
    MissionTableOfContentsEntry& CreateMissionLine(const SectionMetaData& section, std::size_t line) const;
    MissionTableOfContentsEntry& CreateTableLine(const SectionMetaData& section, std::size_t line);

    BOOST_DESCRIBE_CLASS(MissionTableOfContentsPage, (engine::Component),
                         (HeaderEntryTemplate, MissionEntryTemplate, ToCEntryTemplate, EntryParent, SectionPadding,
                          BottomMargin, TitleText, PageNumberText, NextButton, PreviousButton, Selectable),
                         (), ())
};

}  // namespace game
