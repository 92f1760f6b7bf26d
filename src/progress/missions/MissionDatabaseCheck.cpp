#include <fmt/format.h>

#include "engine/data/ContentCheck.h"
#include "engine/data/Json.h"
#include "platform/localization/Localization.h"
#include "progress/StatsIDs.h"
#include "progress/missions/MissionManager.h"

namespace game {
namespace {

using engine::ContentCheck;

void Fail(ContentCheck& check, const std::string& place, const std::string& problem) {
    check.Fail(fmt::format("{}.json: {}: {}", MissionDatabase::RESOURCE, place, problem));
}

void CheckTerm(ContentCheck& check, const std::string& place, const std::string& term) {
    if (!Localization::TermExists(term)) Fail(check, place, fmt::format("there is no term \"{}\"", term));
}

void CheckBomb(ContentCheck& check, const std::string& place, const GeneratorSetting& bomb) {
    if (bomb.TimeLimit <= 0 || bomb.NumStrikes < 1 || bomb.ComponentPools.empty())
        Fail(check, place, "a bomb needs time, a strike and a pool of modules");
    else if (!bomb.HasSomethingToSolve())
        Fail(check, place, "a bomb needs a pool that gives only modules to solve");
    for (std::size_t i = 0; i < bomb.ComponentPools.size(); ++i)
        if (bomb.ComponentPools[i].Count < 1 || bomb.ComponentPools[i].GetComponentTypeNames().empty())
            Fail(check, fmt::format("{}: ComponentPools: [{}]", place, i), "this pool gives no module");
}

void CheckMission(ContentCheck& check, const MissionDatabase& database, std::size_t index) {
    const std::string place = fmt::format("Missions: [{}]", index);
    const auto& mission = database.Missions[index];
    if (!mission || mission->ID == Mission::INVALID_MISSION_ID) return Fail(check, place, "a mission needs an ID");
    if (database.GetMission(mission->ID) != mission)
        Fail(check, place, fmt::format("the ID \"{}\" stands twice", mission->ID));
    if (std::ranges::none_of(database.TableOfContents.Sections, [&mission](const SectionMetaData& section) {
            return std::ranges::count(section.MissionIDs, mission->ID) > 0;
        }))
        Fail(check, place, fmt::format("no section lists the mission \"{}\"", mission->ID));
    CheckTerm(check, place + ": DisplayNameTerm", mission->DisplayNameTerm);
    CheckTerm(check, place + ": DescriptionTerm", mission->DescriptionTerm);
    if (!mission->IsTutorial()) CheckBomb(check, place + ": GeneratorSetting", mission->GeneratorSetting);
}

void CheckSection(ContentCheck& check, const MissionDatabase& database, std::size_t index) {
    const std::string place = fmt::format("TableOfContents: Sections: [{}]", index);
    const SectionMetaData& section = database.TableOfContents.Sections[index];
    CheckTerm(check, place + ": TitleTerm", section.TitleTerm);
    if (section.MissionIDs.empty()) Fail(check, place, "a section needs a mission");
    for (std::size_t i = 0; i < section.MissionIDs.size(); ++i)
        if (const std::string& id = section.MissionIDs[i]; !database.Contains(id))
            Fail(check, fmt::format("{}: MissionIDs: [{}]", place, i), fmt::format("there is no mission \"{}\"", id));
}

/// From the second on, each section has an achievement for all of its missions.
void CheckAchievement(ContentCheck& check, const MissionDatabase& database, std::size_t index) {
    const std::size_t missions = database.TableOfContents.Sections[index].MissionIDs.size();
    const std::size_t counted = StatsIDs::StatAchievementMapping(StatsIDs::SECTION_STATS[index - 1])->StatUnlockValue;
    if (missions != counted)
        Fail(check, fmt::format("TableOfContents: Sections: [{}]", index),
             fmt::format("it has {} missions, but StatsIDs.h counts on {}", missions, counted));
}

const bool CHECKS_MISSION_DATABASE_CHECK = ContentCheck::Register([](ContentCheck& check) {
    const auto database = engine::LoadJson<MissionDatabase>(MissionDatabase::RESOURCE);
    for (std::size_t i = 0; i < database.Missions.size(); ++i) CheckMission(check, database, i);
    for (std::size_t i = 0; i < database.TableOfContents.Sections.size(); ++i) CheckSection(check, database, i);
    for (std::size_t i = 1; i < database.TableOfContents.Sections.size() && i <= StatsIDs::SECTION_STATS.size(); ++i)
        CheckAchievement(check, database, i);
    for (const char* id : {MissionManager::FIRST_MISSION_ID, MissionManager::GAME_OVERVIEW_MISSION_ID,
                           MissionManager::CONTROLS_TUTORIAL_MISSION_ID})
        if (!database.Contains(id)) Fail(check, "Missions", fmt::format("the game needs a mission \"{}\"", id));
});

}  // namespace
}  // namespace game
