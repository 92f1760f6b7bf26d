#include "mods/adapters/ModInfoServices.h"

#include "core/Bomb.h"
#include "core/BombEvents.h"
#include "core/EnvironmentEvents.h"
#include "core/GameEvents.h"
#include "core/TimerComponent.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/states/GameplayState.h"
#include "mods/adapters/ModModules.h"
#include "mods/adapters/Proxy.h"
#include "mods/api/JxBombInfo.h"
#include "mods/loading/ModManager.h"
#include "progress/missions/MissionUtil.h"

namespace game {
namespace {

using Texts = JxBombInfo::Texts;

const TimerComponent* TimerInPlay() {
    return ModBombInfo::GetBomb() ? ModBombInfo::GetBomb()->GetTimer() : nullptr;
}

bool IsAnyModule(const BombComponent& module) {
    return module.ComponentType != ComponentTypeEnum::Empty && module.ComponentType != ComponentTypeEnum::Timer;
}

bool IsSolvableModule(const BombComponent& module) {
    return module.IsSolvable;
}

bool IsSolvedModule(const BombComponent& module) {
    return module.IsSolvable && module.IsSolved;
}

std::string DisplayNameOf(const BombComponent& module) {
    return module.GetModuleDisplayName();
}

std::string TypeNameOf(const BombComponent& module) {
    if (const auto* regular = module.GetComponent<ModBombComponent>()) return regular->GetModComponentType();
    if (const auto* needy = module.GetComponent<ModNeedyComponent>()) return needy->GetModComponentType();
    const bool isMods =
        module.ComponentType == ComponentTypeEnum::Mod || module.ComponentType == ComponentTypeEnum::NeedyMod;
    return isMods ? "Unknown" : engine::NameOf(module.ComponentType);
}

template <auto COUNTS, auto NAME_OF>
Texts ListModules() {
    Texts names;
    if (const Bomb* bomb = ModBombInfo::GetBomb())
        for (const BombComponent* module : bomb->BombComponents)
            if (module && COUNTS(*module)) names.push_back(NAME_OF(*module));
    return names;
}

JxGameInfo::State StateForMods(SceneManager::State state) {
    switch (state) {
        case SceneManager::State::Gameplay: return JxGameInfo::State::Gameplay;
        case SceneManager::State::Setup: return JxGameInfo::State::Setup;
        case SceneManager::State::PostGame: return JxGameInfo::State::PostGame;
        case SceneManager::State::Unlock: return JxGameInfo::State::Unlock;
        case SceneManager::State::Quitting: return JxGameInfo::State::Quitting;
        default: return JxGameInfo::State::Transitioning;
    }
}

/// The game's modules of a sort, then the mods'.
template <class Adapter>
void AddModuleInfos(SpecialComponentTypeEnum sort, const std::vector<Adapter*>& mods,
                    std::vector<JxGameInfo::JxModuleInfo>& infos) {
    const bool isNeedy = sort == SpecialComponentTypeEnum::ALL_NEEDY;
    for (const ComponentTypeEnum kind : MissionUtil::GetBaseGameSpecialComponentList(sort))
        infos.push_back({MissionUtil::GetLocalizedModuleName(kind), engine::NameOf(kind), /*IsMod=*/false, isNeedy,
                         static_cast<JxComponentPool::ComponentTypeEnum>(kind)});
    for (const Adapter* module : mods)
        infos.push_back({module->GetModuleDisplayName(), module->GetModComponentType(), /*IsMod=*/true, isNeedy});
}

}  // namespace

ENGINE_REGISTER(ModBombInfo);
ENGINE_REGISTER(ModGameInfo);

Bomb* ModBombInfo::GetBomb() {
    const GameplayState* round = GameplayState::Current();
    return round ? round->Bomb() : nullptr;
}

void ModBombInfo::OnCreated() {
    auto& proxy = ProxyOf<JxBombInfo>(*this);
    proxy.TimeHandler.Add([] { return TimerInPlay() ? TimerInPlay()->TimeRemaining : 0.0f; });
    proxy.FormattedTimeHandler.Add([] {
        return TimerInPlay() ? TimerComponent::GetFormattedTime(TimerInPlay()->TimeRemaining, /*showMilliseconds=*/true)
                             : "";
    });
    proxy.StrikesHandler.Add([] { return GetBomb() ? GetBomb()->NumStrikes : 0; });
    proxy.ModuleNamesHandler.Add(ListModules<IsAnyModule, DisplayNameOf>);
    proxy.SolvableModuleNamesHandler.Add(ListModules<IsSolvableModule, DisplayNameOf>);
    proxy.SolvedModuleNamesHandler.Add(ListModules<IsSolvedModule, DisplayNameOf>);
    proxy.ModuleIDsHandler.Add(ListModules<IsAnyModule, TypeNameOf>);
    proxy.SolvableModuleIDsHandler.Add(ListModules<IsSolvableModule, TypeNameOf>);
    proxy.SolvedModuleIDsHandler.Add(ListModules<IsSolvedModule, TypeNameOf>);
    proxy.WidgetQueryResponsesHandler.Add([](const std::string& queryKey, const std::string& queryInfo) {
        return GetBomb() ? GetBomb()->WidgetManager.GetWidgetQueryResponses(queryKey, queryInfo) : Texts();
    });
    proxy.IsBombPresentHandler.Add([] { return GetBomb() != nullptr; });

    BombEvents::OnBombDetonated.Add(this, [this] { TellMod(*this, ProxyOf<JxBombInfo>(*this).OnBombExploded); });
    BombEvents::OnBombSolved.Add(this, [this] { TellMod(*this, ProxyOf<JxBombInfo>(*this).OnBombSolved); });
}

void ModGameInfo::OnCreated() {
    const auto proxy = [this]() -> JxGameInfo& { return ProxyOf<JxGameInfo>(*this); };
    GameEvents::OnGameStateChange.Add(
        this, [=, this](SceneManager::State state) { TellMod(*this, proxy().OnStateChange, StateForMods(state)); });
    EnvironmentEvents::OnLightsOn.Add(this, [=, this](bool) { TellMod(*this, proxy().OnLightsChange, true); });
    EnvironmentEvents::OnLightsOff.Add(this, [=, this](bool) { TellMod(*this, proxy().OnLightsChange, false); });
    EnvironmentEvents::OnAlarmClockChange.Add(this,
                                              [=, this](bool on) { TellMod(*this, proxy().OnAlarmClockChange, on); });
    proxy().OnGetAvailableModuleInfo.Add(GetAvailableModuleInfo);
    proxy().OnGetMaximumBombModules.Add(GetMaximumBombModules);
    proxy().OnGetMaximumModulesFrontFace.Add(GetMaximumModulesFrontFace);
}

std::vector<JxGameInfo::JxModuleInfo> ModGameInfo::GetAvailableModuleInfo() {
    std::vector<JxGameInfo::JxModuleInfo> infos;
    AddModuleInfos(SpecialComponentTypeEnum::ALL_SOLVABLE, ModManager::Instance->GetSolvableBombModules(), infos);
    AddModuleInfos(SpecialComponentTypeEnum::ALL_NEEDY, ModManager::Instance->GetNeedyModules(), infos);
    return infos;
}

int ModGameInfo::GetMaximumBombModules() {
    return ModManager::LargestBomb(/*frontFaceOnly=*/false);
}

int ModGameInfo::GetMaximumModulesFrontFace() {
    return ModManager::LargestBomb(/*frontFaceOnly=*/true);
}

}  // namespace game
