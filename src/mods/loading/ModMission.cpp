#include "mods/loading/ModMission.h"

#include <fmt/format.h>

#include "mods/api/JxMission.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

// A mod that wants no limit may give infinity or any large number. The timer can still show this time, and a record
// keeps a place for each strike.
constexpr float LONGEST_TIME_LIMIT = 1e6f;
constexpr int MOST_STRIKES = 1000;

/// Every custom mission has the terms of the last one.
std::string AddedTerm(std::string term, const std::string& text) {
    Localization::TakeModTermData(term);
    Localization::AddModTermData(term, text);
    return term;
}

ComponentPool PoolFromMod(const JxComponentPool& proxy) {
    ComponentPool pool{.Count = proxy.Count,
                       .AllowedSources = static_cast<ComponentPool::ComponentSource>(proxy.AllowedSources),
                       .AllSolvableVetoComponentTypes = std::vector<ComponentTypeEnum>(),
                       .SpecialComponentType = static_cast<SpecialComponentTypeEnum>(proxy.SpecialComponentType),
                       .ModTypes = proxy.ModTypes};
    for (const auto type : proxy.ComponentTypes) pool.ComponentTypes.push_back(static_cast<ComponentTypeEnum>(type));
    return pool;
}

}  // namespace

std::string ModMission::GetModMissionName(const std::string& missionID, const std::string& modID) {
    return fmt::format("mod_{0}_{1}", modID, missionID);
}

GeneratorSetting ModMission::CreateGeneratorSettingsFromMod(const JxGeneratorSetting& proxy) {
    game::GeneratorSetting setting{.TimeLimit = std::min(proxy.TimeLimit, LONGEST_TIME_LIMIT),
                                   .NumStrikes = std::min(proxy.NumStrikes, MOST_STRIKES),
                                   .TimeBeforeNeedyActivation = proxy.TimeBeforeNeedyActivation,
                                   .FrontFaceOnly = proxy.FrontFaceOnly,
                                   .OptionalWidgetCount = proxy.OptionalWidgetCount};
    std::ranges::transform(proxy.ComponentPools, std::back_inserter(setting.ComponentPools), PoolFromMod);
    return setting;
}

void ModMission::ConfigureFrom(const JxMission& proxy, const std::string& modID) {
    ID = GetModMissionName(proxy.ID(), modID);
    DisplayNameTerm = AddedTerm(fmt::format("mod/{0}_{1}_DisplayName", modID, proxy.ID()), proxy.DisplayName);
    DescriptionTerm = AddedTerm(fmt::format("mod/{0}_{1}_Description", modID, proxy.ID()), proxy.Description);
    PacingEventsEnabled = proxy.PacingEventsEnabled;
    GeneratorSetting = CreateGeneratorSettingsFromMod(proxy.GeneratorSetting);
}

void ModTableOfContentsMetaData::ConfigureFrom(const JxMissionTableOfContents& proxy, const std::string& modID,
                                               int tocCount) {
    ID = fmt::format("mod_toc_{0}_{1}", modID, tocCount);
    DisplayNameTerm = AddedTerm(fmt::format("mod/{0}_ToCName", ID), proxy.Title);
    for (const JxMissionTableOfContents::Section& section : proxy.Sections) {
        std::vector<std::string> missionIDs;
        for (const std::string& id : section.MissionIDs) missionIDs.push_back(ModMission::GetModMissionName(id, modID));
        AddSection(AddedTerm(fmt::format("mod/{0}_SectionTitle_{1}", ID, Sections.size()), section.Title), missionIDs,
                   /*forceUnlock=*/true);
    }
}

}  // namespace game
