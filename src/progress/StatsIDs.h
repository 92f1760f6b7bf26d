#pragma once

#include <array>
#include <limits>
#include <string_view>

#include "progress/missions/MissionUtil.h"

namespace game {

struct StatInfo {
    std::string_view ID;
    int MinInt = std::numeric_limits<int>::min();
    int MaxInt = std::numeric_limits<int>::max();
};

enum class AchievementType {
    OneTime,       ///< unlocked by a call, and stored with its time
    StatProgress,  ///< unlocked whenever its stat is written at or above a value, and never stored
};

struct AchievementInfo {
    std::string_view ID;
    AchievementType Type = AchievementType::OneTime;
    std::string_view Stat;
    int StatUnlockValue = 0;
};

/// The identifiers of stats and achievements, and their tables. Save files and platforms know them by these texts.
struct StatsIDs {
    static constexpr const char* STAT_THE_BASICS = "thebasicsprogress";
    static constexpr const char* STAT_MODERATE = "moderateprogress";
    static constexpr const char* STAT_NEEDY = "needyprogress";
    static constexpr const char* STAT_CHALLENGING = "challengingprogress";
    static constexpr const char* STAT_EXTREME = "extremeprogress";
    static constexpr const char* STAT_EXOTIC = "exoticprogress";
    /// Of the binder's sections, from the second on.
    static constexpr std::array SECTION_STATS = {STAT_THE_BASICS,  STAT_MODERATE, STAT_NEEDY,
                                                 STAT_CHALLENGING, STAT_EXTREME,  STAT_EXOTIC};
    /// The missions of each.
    static constexpr std::array SECTION_SIZES = {4, 7, 4, 6, 4, 6};
    static constexpr const char* STAT_MODULE_TYPE_PROGRESS = "moduletypeprogress";
    static constexpr const char* STAT_STRIKES = "totalstrikes";
    static constexpr const char* STAT_MODULES_DISARMED = "totalmodulesdisarmed";
    static constexpr const char* STAT_BOMBS_EXPLODED = "totalbombsexploded";
    static constexpr const char* STAT_BOMBS_DEFUSED = "totalbombsdefused";

    static constexpr const char* ACHIEVEMENT_ID_FIRST_BOMB = "firstbomb";
    static constexpr const char* ACHIEVEMENT_ID_ALL_THE_BASICS = "allthebasics";
    static constexpr const char* ACHIEVEMENT_ID_ALL_MODERATE = "allmoderate";
    static constexpr const char* ACHIEVEMENT_ID_ALL_NEEDY = "allneedy";
    static constexpr const char* ACHIEVEMENT_ID_ALL_CHALLENGING = "allchallenging";
    static constexpr const char* ACHIEVEMENT_ID_ALL_EXTREME = "allextreme";
    static constexpr const char* ACHIEVEMENT_ID_ALL_EXOTIC = "allexotic";
    static constexpr const char* ACHIEVEMENT_ID_DISARM_EACH_MODULE = "disarmeachmodule";
    static constexpr const char* ACHIEVEMENT_ID_100_MODULES_DISARMED = "100modulesdisarmed";
    static constexpr const char* ACHIEVEMENT_ID_100_DEFUSED = "100defused";

    static constexpr game::StatInfo StatInfo[] = {
        {STAT_THE_BASICS, 0, SECTION_SIZES[0]},
        {STAT_MODERATE, 0, SECTION_SIZES[1]},
        {STAT_NEEDY, 0, SECTION_SIZES[2]},
        {STAT_CHALLENGING, 0, SECTION_SIZES[3]},
        {STAT_EXTREME, 0, SECTION_SIZES[4]},
        {STAT_EXOTIC, 0, SECTION_SIZES[5]},
        {STAT_MODULE_TYPE_PROGRESS, 0, MissionUtil::SOLVABLE_KINDS.size()},
        {STAT_STRIKES},
        {STAT_MODULES_DISARMED},
        {STAT_BOMBS_EXPLODED},
        {STAT_BOMBS_DEFUSED},
    };

    static constexpr game::AchievementInfo AchievementInfo[] = {
        {ACHIEVEMENT_ID_FIRST_BOMB, AchievementType::OneTime},
        {ACHIEVEMENT_ID_ALL_THE_BASICS, AchievementType::StatProgress, STAT_THE_BASICS, SECTION_SIZES[0]},
        {ACHIEVEMENT_ID_ALL_MODERATE, AchievementType::StatProgress, STAT_MODERATE, SECTION_SIZES[1]},
        {ACHIEVEMENT_ID_ALL_NEEDY, AchievementType::StatProgress, STAT_NEEDY, SECTION_SIZES[2]},
        {ACHIEVEMENT_ID_ALL_CHALLENGING, AchievementType::StatProgress, STAT_CHALLENGING, SECTION_SIZES[3]},
        {ACHIEVEMENT_ID_ALL_EXTREME, AchievementType::StatProgress, STAT_EXTREME, SECTION_SIZES[4]},
        {ACHIEVEMENT_ID_ALL_EXOTIC, AchievementType::StatProgress, STAT_EXOTIC, SECTION_SIZES[5]},
        {ACHIEVEMENT_ID_DISARM_EACH_MODULE, AchievementType::StatProgress, STAT_MODULE_TYPE_PROGRESS,
         MissionUtil::SOLVABLE_KINDS.size()},
        {ACHIEVEMENT_ID_100_MODULES_DISARMED, AchievementType::StatProgress, STAT_MODULES_DISARMED, 100},
        {ACHIEVEMENT_ID_100_DEFUSED, AchievementType::StatProgress, STAT_BOMBS_DEFUSED, 100},
    };

    /// The achievement that a stat drives, if any. No stat drives two.
    static constexpr const game::AchievementInfo* StatAchievementMapping(std::string_view statID) {
        for (const game::AchievementInfo& achievement : AchievementInfo)
            if (achievement.Type == AchievementType::StatProgress && achievement.Stat == statID) return &achievement;
        return nullptr;
    }
};

}  // namespace game
