#include "progress/missions/ComponentPool.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "engine/data/Enums.h"
#include "progress/missions/MissionUtil.h"

namespace game {

std::vector<std::string> ComponentPool::GetComponentTypeNames() const {
    std::vector<std::string> names;
    if (SpecialComponentType == SpecialComponentTypeEnum::None) {
        std::ranges::transform(ComponentTypes, std::back_inserter(names), engine::NameOf<ComponentTypeEnum>);
        std::ranges::remove_copy(ModTypes, std::back_inserter(names), "");
        return names;
    }

    const auto candidates = MissionUtil::GetSpecialComponentList(SpecialComponentType, AllowedSources);
    if (SpecialComponentType != SpecialComponentTypeEnum::ALL_SOLVABLE || !AllSolvableVetoComponentTypes)
        return candidates;

    std::set<std::string> barred;
    for (const ComponentTypeEnum veto : *AllSolvableVetoComponentTypes) barred.insert(engine::NameOf(veto));
    for (const std::string& name : candidates)
        if (barred.insert(name).second) names.push_back(name);
    return names;
}

std::string ComponentPool::ToString() const {
    if (SpecialComponentType != SpecialComponentTypeEnum::None)
        return fmt::format("[{0}] Count: {1}", engine::NameOf(SpecialComponentType), Count);
    return fmt::format("[{0}] Count: {1}", fmt::join(GetComponentTypeNames(), ", "), Count);
}

}  // namespace game
