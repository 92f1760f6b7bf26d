#include "progress/missions/MissionManager.h"

#include "engine/data/Json.h"
#include "engine/log/Logger.h"
#include "mods/loading/ModManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/ProgressionManager.h"

namespace game {
namespace {

const engine::Logger missionLog("MissionManager");

}  // namespace

MissionManager& MissionManager::Instance() {
    static MissionManager instance;
    return instance;
}

void MissionManager::Initialize() {
    if (isInitialized) {
        missionLog.Info("Mission manager already initialized!");
    } else {
        LoadDatabase();
        missionLog.Info("MissionManager initialized. {0} missions available.", MissionDB.Count());
        isInitialized = true;
    }
    UpdateSectionUnlocks();
}

void MissionManager::LoadDatabase() {
    MissionDB = engine::LoadJson<MissionDatabase>(MissionDatabase::RESOURCE);
    auto& sections = MissionDB.TableOfContents.Sections;
    if (!sections.empty() && !AbstractPlatformUtil::Instance().IsControlsTutorialAvailable())
        std::erase(sections.front().MissionIDs, CONTROLS_TUTORIAL_MISSION_ID);
}

std::shared_ptr<Mission> MissionManager::GetMission(const std::string& id) const {
    if (auto mission = MissionDB.GetMission(id)) return mission;
    if (const ModManager* mods = ModManager::Instance; mods && mods->AreModsEnabled())
        for (const auto& mission : mods->ModMissions)
            if (mission->ID == id) return mission;
    // Records may name a mod's mission while mods are off.
    if (!id.starts_with("mod")) missionLog.Warn("No mission with ID: {0} found!", id);
    return nullptr;
}

bool MissionManager::UpdateSectionUnlocks() {
    bool hasChanged = false;
    const bool unlockAll = PlayerSettingsManager::Instance().PlayerSettings().AccessibilitySettings.UnlockAllMissions;
    auto& sections = MissionDB.TableOfContents.Sections;
    for (int i = 0; i < std::ssize(sections); ++i) {
        const bool wasUnlocked = std::exchange(sections[i].IsUnlocked, unlockAll || i == 0);
        if (!sections[i].IsUnlocked && sections[i - 1].IsUnlocked) {
            const auto [beaten, total] = GetSectionCompleteness(i - 1);
            const int required = sections[i].PreviousSectionCompletionCountRequiredBeforeUnlock;
            sections[i].IsUnlocked = beaten >= std::min(required, total);
        }
        hasChanged |= sections[i].IsUnlocked != wasUnlocked;
    }
    return hasChanged;
}

MissionManager::Completeness MissionManager::GetSectionCompleteness(int sectionIndex) const {
    const auto& sections = MissionDB.TableOfContents.Sections;
    if (sectionIndex < 0 || sectionIndex >= std::ssize(sections)) {
        missionLog.Error("Trying to access section index {0} of mission database, but that index doesn't exist!",
                         sectionIndex);
        return {};
    }
    Completeness counts;
    for (const std::string& id : sections[sectionIndex].MissionIDs) {
        ++counts.Total;
        if (ProgressionManager::Instance().HasBeatenMission(id)) ++counts.Beaten;
    }
    return counts;
}

int MissionManager::GetSectionIndexForMission(const std::string& id) const {
    const auto& sections = MissionDB.TableOfContents.Sections;
    for (int i = 0; i < std::ssize(sections); ++i)
        if (std::ranges::count(sections[i].MissionIDs, id) > 0) return i;
    return -1;
}

std::vector<std::string> MissionManager::GetMissingModuleNames(const Mission& mission) const {
    const ModManager* mods = ModManager::Instance;
    std::vector<std::string> missing;
    for (const ComponentPool& pool : mission.GeneratorSetting.ComponentPools)
        for (const std::string& type : pool.ModTypes)
            if (!type.empty() && !(mods && mods->HasBombComponent(type))) missing.push_back(type);
    return missing;
}

}  // namespace game
