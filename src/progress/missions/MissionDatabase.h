#pragma once

#include <memory>

#include "progress/missions/Mission.h"
#include "progress/missions/TableOfContentsMetaData.h"

namespace game {

/// The game's own missions, and the table of contents that orders them.
struct MissionDatabase {
    static constexpr const char* RESOURCE = "MissionData/MissionDatabase";

    std::vector<std::shared_ptr<Mission>> Missions;
    TableOfContentsMetaData TableOfContents;

    int Count() const { return static_cast<int>(Missions.size()); }
    std::shared_ptr<Mission> GetMission(const std::string& id) const;
    bool Contains(const std::string& id) const { return GetMission(id) != nullptr; }
    /// False, and no change, when its identifier is taken.
    bool AddMission(std::shared_ptr<Mission> mission);
    /// Drops empty entries and sorts the rest by identifier.
    void CleanupAndSort();

    BOOST_DESCRIBE_CLASS(MissionDatabase, (), (Missions, TableOfContents), (), ())
};

}  // namespace game
