#include "progress/GeneratorSetting.h"

#include <fmt/format.h>

namespace game {

int GeneratorSetting::GetComponentCount() const {
    int count = 0;
    for (const ComponentPool& pool : ComponentPools) count += pool.Count;
    return count;
}

std::string GeneratorSetting::ToString() const {
    std::string text = fmt::format("Time: {0}, NumStrikes: {1}, FrontFaceOnly: {2}\n{3} Pools:\n", TimeLimit,
                                   NumStrikes, FrontFaceOnly, ComponentPools.size());
    for (const ComponentPool& pool : ComponentPools) text += pool.ToString() + '\n';
    return text;
}

}  // namespace game
