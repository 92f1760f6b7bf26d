#include "progress/FreeplaySettings.h"

#include <fmt/format.h>

namespace game {

std::string FreeplaySettings::ToString() const {
    return fmt::format("Modules: {0} Time: {1} IsHardcore: {2} HasNeedy: {3} OnlyMods: {4}", ModuleCount, Time,
                       IsHardCore, HasNeedy, OnlyMods);
}

}  // namespace game
