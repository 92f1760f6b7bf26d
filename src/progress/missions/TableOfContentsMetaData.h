#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

namespace game {

/// One section of a table of contents. One that lists nothing is not shown.
struct SectionMetaData {
    std::string TitleTerm;
    int SectionNum = 0;
    std::vector<std::string> MissionIDs;  ///< in the top-level list, the identifiers of tables
    int PreviousSectionCompletionCountRequiredBeforeUnlock = 0;
    bool IsUnlocked = false;  ///< worked out, never authored or saved

    BOOST_DESCRIBE_CLASS(SectionMetaData, (),
                         (TitleTerm, SectionNum, MissionIDs, PreviousSectionCompletionCountRequiredBeforeUnlock), (),
                         ())
};

/// A table of contents of the binder: the game's own, a mod's, or the list of all tables.
struct TableOfContentsMetaData {
    std::string ID;
    std::string DisplayNameTerm;
    std::vector<SectionMetaData> Sections;

    void AddSection(std::string titleTerm, std::vector<std::string> missionIDs, bool forceUnlock) {
        Sections.push_back({.TitleTerm = std::move(titleTerm),
                            .SectionNum = static_cast<int>(Sections.size()) + 1,
                            .MissionIDs = std::move(missionIDs),
                            .IsUnlocked = forceUnlock});
    }

    BOOST_DESCRIBE_CLASS(TableOfContentsMetaData, (), (ID, DisplayNameTerm, Sections), (), ())
};

}  // namespace game
