#include "progress/missions/GeneratorSetting.h"

#include <fmt/format.h>

#include <algorithm>

#include "progress/missions/MissionUtil.h"

namespace game {

int GeneratorSetting::GetComponentCount() const {
    int count = 0;
    for (const ComponentPool& pool : ComponentPools) count += pool.Count;
    return count;
}

bool GeneratorSetting::HasSomethingToSolve(const std::vector<std::string>& needyModTypes) const {
    const auto solvable = MissionUtil::GetBaseGameSpecialComponentList(SpecialComponentTypeEnum::ALL_SOLVABLE);
    const auto isSolvable = [&](ComponentTypeEnum type) { return std::ranges::count(solvable, type) > 0; };
    return std::ranges::any_of(ComponentPools, [&](const ComponentPool& pool) {
        if (pool.Count < 1) return false;
        if (pool.SpecialComponentType != SpecialComponentTypeEnum::None)
            return pool.SpecialComponentType == SpecialComponentTypeEnum::ALL_SOLVABLE;
        return !pool.GetComponentTypeNames().empty() && std::ranges::all_of(pool.ComponentTypes, isSolvable) &&
               std::ranges::find_first_of(pool.ModTypes, needyModTypes) == pool.ModTypes.end();
    });
}

std::string GeneratorSetting::ToString() const {
    std::string text = fmt::format("Time: {0}, NumStrikes: {1}, FrontFaceOnly: {2}\n{3} Pools:\n", TimeLimit,
                                   NumStrikes, FrontFaceOnly, ComponentPools.size());
    for (const ComponentPool& pool : ComponentPools) text += pool.ToString() + '\n';
    return text;
}

}  // namespace game
