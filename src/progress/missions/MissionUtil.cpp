#include "progress/missions/MissionUtil.h"

#include "engine/data/Enums.h"
#include "engine/log/Logger.h"
#include "mods/adapters/ModModules.h"
#include "mods/loading/ModManager.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

const engine::Logger missionUtilLog("MissionUtil");

bool HasTerm(ComponentTypeEnum type) {
    return type != ComponentTypeEnum::Timer && type != ComponentTypeEnum::NeedyMod;
}

}  // namespace

std::string MissionUtil::GetTermForModuleName(ComponentTypeEnum type) {
    if (type == ComponentTypeEnum::Empty) return "ModuleName/None";
    return (HasTerm(type) ? "ModuleName/" : "") + engine::NameOf(type);
}

std::string MissionUtil::GetLocalizedModuleName(ComponentTypeEnum type) {
    return HasTerm(type) ? Localization::GetLocalizedString(GetTermForModuleName(type)) : engine::NameOf(type);
}

std::vector<ComponentTypeEnum> MissionUtil::GetBaseGameSpecialComponentList(SpecialComponentTypeEnum type) {
    if (type == SpecialComponentTypeEnum::ALL_SOLVABLE) return {SOLVABLE_KINDS.begin(), SOLVABLE_KINDS.end()};
    if (type == SpecialComponentTypeEnum::ALL_NEEDY) return {NEEDY_KINDS.begin(), NEEDY_KINDS.end()};
    return {};
}

std::vector<std::string> MissionUtil::GetSpecialComponentList(SpecialComponentTypeEnum type,
                                                              ComponentPool::ComponentSource allowedSources) {
    std::vector<std::string> names;
    if (type == SpecialComponentTypeEnum::None) return names;

    bool takesBase = HasFlag(allowedSources, ComponentPool::ComponentSource::Base);
    if (HasFlag(allowedSources, ComponentPool::ComponentSource::Mods)) {
        const bool needy = type == SpecialComponentTypeEnum::ALL_NEEDY;
        const auto add = [&names](const auto& modules) {
            for (const auto* module : modules) names.push_back(module->GetModComponentType());
        };
        if (const ModManager* mods = ModManager::Instance)
            needy ? add(mods->GetNeedyModules()) : add(mods->GetSolvableBombModules());
        if (names.empty()) {
            missionUtilLog.Warn("Requested mod {0} modules, but none found. Will include base {0} modules.",
                                needy ? "needy" : "solvable");
            takesBase = true;
        }
    }
    if (takesBase)
        for (const ComponentTypeEnum kind : GetBaseGameSpecialComponentList(type))
            names.push_back(engine::NameOf(kind));
    return names;
}

}  // namespace game
