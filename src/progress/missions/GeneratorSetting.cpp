#include "progress/missions/GeneratorSetting.h"

#include <fmt/format.h>

#include <algorithm>

#include "progress/missions/MissionUtil.h"

namespace game {
namespace {

/// Of each kind that may be drawn from the pool, whether it can be solved.
std::vector<bool> KindsIn(const ComponentPool& pool, const std::vector<std::string>& needyModTypes) {
    if (pool.Count < 1) return {};
    if (pool.SpecialComponentType != SpecialComponentTypeEnum::None)
        return {pool.SpecialComponentType == SpecialComponentTypeEnum::ALL_SOLVABLE};
    std::vector<bool> kinds;
    for (const ComponentTypeEnum type : pool.ComponentTypes) kinds.push_back(MissionUtil::IsOwnSolvable(type));
    for (const std::string& type : pool.ModTypes)
        if (!type.empty()) kinds.push_back(std::ranges::count(needyModTypes, type) == 0);
    return kinds;
}

}  // namespace

int GeneratorSetting::GetComponentCount() const {
    int count = 0;
    for (const ComponentPool& pool : ComponentPools) count += pool.Count;
    return count;
}

bool GeneratorSetting::HasSomethingToSolve(const std::vector<std::string>& needyModTypes) const {
    return std::ranges::any_of(ComponentPools, [&](const ComponentPool& pool) {
        const std::vector<bool> solvable = KindsIn(pool, needyModTypes);
        return !solvable.empty() && std::ranges::count(solvable, false) == 0;
    });
}

bool GeneratorSetting::MayHaveSomethingToSolve(const std::vector<std::string>& needyModTypes) const {
    return std::ranges::any_of(ComponentPools, [&](const ComponentPool& pool) {
        return std::ranges::count(KindsIn(pool, needyModTypes), true) > 0;
    });
}

std::string GeneratorSetting::ToString() const {
    std::string text = fmt::format("Time: {0}, NumStrikes: {1}, FrontFaceOnly: {2}\n{3} Pools:\n", TimeLimit,
                                   NumStrikes, FrontFaceOnly, ComponentPools.size());
    for (const ComponentPool& pool : ComponentPools) text += pool.ToString() + '\n';
    return text;
}

}  // namespace game
