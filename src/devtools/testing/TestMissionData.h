#pragma once

#include <optional>
#include <string>

#include "progress/FreeplaySettings.h"
#include "progress/missions/Mission.h"

namespace game {

/// What a case plays.
struct TestMissionData {
    std::string MissionID;
    std::optional<game::FreeplaySettings> FreeplaySettings;
    std::optional<Mission> CustomMission;  ///< one that is in no database
    bool OverrideBombSeed = false;
    int RequestedBombSeed = -1;
    std::string LangCode;
    int ActualBombSeed = -1;  ///< filled in by the defuser

    std::string ToString() const;
};

}  // namespace game
