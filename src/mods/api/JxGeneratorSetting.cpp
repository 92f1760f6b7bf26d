#include "mods/api/JxGeneratorSetting.h"

#include <fmt/format.h>

#include "engine/data/Enums.h"

namespace game {

std::string JxComponentPool::ToString() {
    std::vector<std::string> names;
    if (SpecialComponentType != SpecialComponentTypeEnum::None) {
        names.push_back(engine::NameOf(SpecialComponentType));
    } else {
        for (const ComponentTypeEnum type : ComponentTypes) names.push_back(engine::NameOf(type));
        std::erase(ModTypes, "");
        names.insert(names.end(), ModTypes.begin(), ModTypes.end());
    }
    return fmt::format("[{0}] Count: {1}", fmt::join(names, ", "), Count);
}

std::string JxGeneratorSetting::ToString() {
    std::string text =
        fmt::format("Time: {0}, NumStrikes: {1}\n{2} Pools:\n", TimeLimit, NumStrikes, ComponentPools.size());
    for (JxComponentPool& pool : ComponentPools) text += pool.ToString() + "\n";
    return text;
}

}  // namespace game
