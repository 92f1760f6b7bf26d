#pragma once

#include "progress/missions/MissionManager.h"
#include "progress/missions/MissionUtil.h"

namespace game {

/// How many missions the binder lists, without its tutorials.
inline int CountMissions() {
    MissionManager& missions = MissionManager::Instance();
    missions.Initialize();
    int count = 0;
    for (const SectionMetaData& section : missions.MissionDB.TableOfContents.Sections)
        for (const std::string& id : section.MissionIDs) count += !missions.GetMission(id)->IsTutorial();
    return count;
}

/// The cases of `RoundOutcomesTestFixture` through one scheme: each kind alone and two mixed bombs to their three ends,
/// and a neglected one.
constexpr int ROUND_OUTCOMES = 3 * (MissionUtil::SOLVABLE_KINDS.size() + MissionUtil::NEEDY_KINDS.size() + 2) + 1;

}  // namespace game
