#pragma once

#include "progress/missions/Mission.h"
#include "progress/missions/TableOfContentsMetaData.h"

namespace game {

struct JxGeneratorSetting;
struct JxMission;
struct JxMissionTableOfContents;

/// A mod's mission as the game knows it, with an identifier and terms of its own.
struct ModMission : Mission {
    static constexpr const char* CUSTOM_MISSION_ID = "custom";

    static std::string GetModMissionName(const std::string& missionID, const std::string& modID);
    static game::GeneratorSetting CreateGeneratorSettingsFromMod(const JxGeneratorSetting& setting);

    void ConfigureFrom(const JxMission& proxy, const std::string& modID);
};

/// A mod's table of contents as the binder knows it.
struct ModTableOfContentsMetaData : TableOfContentsMetaData {
    /// The count is the table's place among the mod's.
    void ConfigureFrom(const JxMissionTableOfContents& proxy, const std::string& modID, int tocCount);
};

}  // namespace game
