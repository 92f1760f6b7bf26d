#pragma once

#include "progress/missions/GeneratorSetting.h"

namespace game {

BOOST_DEFINE_ENUM_CLASS(TutorialTypeEnum, None, GameOverview, Controls)

/// One entry of the binder: a bomb to build with its title and text, or a tutorial. Most are authored in the mission
/// database; freeplay, mods and tests build theirs in code.
struct Mission {
    static constexpr const char* INVALID_MISSION_ID = "";

    std::string ID;  ///< names it in progression, records and leaderboards
    int LeaderboardID = -1;
    bool IsDebugMission = false;  ///< offered even while its section is locked
    std::string DisplayNameTerm;
    std::string DescriptionTerm;
    std::string DeveloperNotes;
    TutorialTypeEnum TutorialType = TutorialTypeEnum::None;
    std::optional<std::string> PhotoMaterial;  ///< of a tutorial's page, below the platform's resources path
    game::GeneratorSetting GeneratorSetting;
    bool PacingEventsEnabled = false;

    bool IsTutorial() const { return TutorialType != TutorialTypeEnum::None; }

    BOOST_DESCRIBE_CLASS(Mission, (),
                         (ID, LeaderboardID, IsDebugMission, DisplayNameTerm, DescriptionTerm, DeveloperNotes,
                          TutorialType, PhotoMaterial, GeneratorSetting, PacingEventsEnabled),
                         (), ())
};

}  // namespace game
