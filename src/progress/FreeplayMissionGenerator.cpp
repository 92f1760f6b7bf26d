#include "progress/FreeplayMissionGenerator.h"

#include <fmt/format.h>

#include "engine/log/Console.h"
#include "progress/PlayerSettingsManager.h"

namespace game {

std::shared_ptr<Mission> FreeplayMissionGenerator::Generate(const FreeplaySettings& settings) {
    auto mission = std::make_shared<Mission>();
    mission->ID = FREEPLAY_MISSION_ID;
    mission->DisplayNameTerm = "Missions/freeplay_DisplayName";
    mission->PacingEventsEnabled = true;

    GeneratorSetting& bomb = mission->GeneratorSetting;
    bomb.NumStrikes = settings.IsHardCore ? 1 : 3;
    bomb.TimeLimit = settings.Time;

    using enum ComponentPool::ComponentSource;
    const auto sources = settings.OnlyMods ? Mods : BaseAndMods;
    ComponentPool solvable{.Count = settings.ModuleCount - (settings.HasNeedy ? 1 : 0),
                           .AllowedSources = sources,
                           .SpecialComponentType = SpecialComponentTypeEnum::ALL_SOLVABLE};
    if (!settings.OnlyMods) solvable.AllSolvableVetoComponentTypes = GetFreeplayComponentVetos();
    bomb.ComponentPools.push_back(std::move(solvable));
    if (settings.HasNeedy) {
        bomb.ComponentPools.push_back(
            {.Count = 1, .AllowedSources = sources, .SpecialComponentType = SpecialComponentTypeEnum::ALL_NEEDY});
    }
    return mission;
}

std::vector<ComponentTypeEnum> FreeplayMissionGenerator::GetFreeplayComponentVetos() {
    auto vetos = PlayerSettingsManager::Instance().PlayerSettings().AccessibilitySettings.AccessibilityVeto;
    if (vetos.size() > MAX_VETOS_ALLOWED) {
        engine::Console::Log(fmt::format("Veto count is {0}! Too many!", vetos.size()));
        vetos.resize(MAX_VETOS_ALLOWED);
        engine::Console::Log(fmt::format("Veto count is now {0}", vetos.size()));
    }
    return vetos;
}

}  // namespace game
