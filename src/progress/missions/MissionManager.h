#pragma once

#include "progress/missions/MissionDatabase.h"

namespace game {

/// Finds missions, the game's own and the mods', and works out which sections of the binder the player has opened.
class MissionManager {
public:
    /// Defusing it opens freeplay.
    static constexpr const char* FIRST_MISSION_ID = "firsttime";
    static constexpr const char* GAME_OVERVIEW_MISSION_ID = "gameoverviewtutorial";
    static constexpr const char* CONTROLS_TUTORIAL_MISSION_ID = "controlstutorial";

    struct Completeness {
        int Beaten = 0;
        int Total = 0;
    };

    static MissionManager& Instance();

    MissionDatabase MissionDB;  ///< empty before `Initialize`

    /// Loads the database the first time, and brings the unlocks up to date every time.
    void Initialize();
    std::shared_ptr<Mission> GetMission(const std::string& id) const;
    /// Whether that opens or closes one.
    bool UpdateSectionUnlocks();
    Completeness GetSectionCompleteness(int sectionIndex) const;
    /// -1 when no section lists it.
    int GetSectionIndexForMission(const std::string& id) const;
    /// The mod modules that the mission asks for and that are not loaded.
    std::vector<std::string> GetMissingModuleNames(const Mission& mission) const;

private:
    void LoadDatabase();

    bool isInitialized = false;
};

}  // namespace game
