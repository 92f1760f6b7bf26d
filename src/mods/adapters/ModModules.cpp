#include "mods/adapters/ModModules.h"

#include <limits>

#include "core/Bomb.h"
#include "core/needy/NeedyTimer.h"
#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "flow/batching/StaticCombiner.h"
#include "flow/states/GameplayState.h"
#include "mods/adapters/ModSelectable.h"
#include "mods/adapters/Proxy.h"
#include "mods/api/JxBombModule.h"
#include "mods/api/JxNeedyModule.h"
#include "modules/parts/TimerInSight.h"
#include "rules/BombRules.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

void PlaceStatusLight(BombComponent& module) {
    auto* place = module.GetComponentInChildren<JxStatusLightParent>();
    if (!place) return;
    module.StatusLightParent = &place->Owner().AddComponent<StatusLightParent>();
    engine::Destroy(place);
}

/// It comes as close as the game's own modules.
void TakeUsualFocus(Selectable& selectable) {
    const Selectable& usual = engine::Templates::Read("templates/bomb/Module.json").NeedComponent<Selectable>();
    selectable.FocusDistance = usual.FocusDistance;
    selectable.TouchFocusDistance = usual.TouchFocusDistance;
}

/// What both kinds do when they are put on a bomb.
template <class Proxy>
void ConnectModule(BombComponent& module, Proxy& proxy, InteractionTypeEnum strike, std::function<void()> pass) {
    PlaceStatusLight(module);
    proxy.OnPass.Add(&module, [pass = std::move(pass)] {
        pass();
        return false;
    });
    proxy.OnStrike.Add(&module, [&module, strike] {
        // One that judges a press only after a while may do so after the win.
        const GameplayState* round = GameplayState::Current();
        const bool isTooLate = (round && !round->IsUnderWay()) || (module.Bomb && module.Bomb->IsDefused());
        if (!isTooLate) module.HandleStrike(strike);
        return false;
    });
    proxy.GetRuleGenerationSeedHandler.Add(&module,
                                           [] { return RuleManager::Instance().CurrentRules->ManualMetaData.Seed; });
    ModSelectable::CopyAllSettingsBelow(module.Owner());
    if (auto* selectable = module.GetComponent<ModSelectable>()) {
        TakeUsualFocus(*selectable);
        if (module.RequiresTimerVisibility) module.Owner().AddComponent<TimerInSight>();
    }
    module.Owner().AddComponent<ExcludeFromStaticBatch>();
}

}  // namespace

ENGINE_REGISTER(ModBombComponent);
ENGINE_REGISTER(ModNeedyComponent);

void ModBombComponent::OnLoadFromBundle() {
    RequiresTimerVisibility = ProxyOf<JxBombModule>(*this).RequiresTimerVisibility;
    ComponentType = ComponentTypeEnum::Mod;
}

const std::string& ModBombComponent::GetModComponentType() const {
    return ProxyOf<JxBombModule>(*this).ModuleType;
}

std::string ModBombComponent::GetModuleDisplayName() const {
    return ProxyOf<JxBombModule>(*this).ModuleDisplayName;
}

void ModBombComponent::OnCreated() {
    BombComponent::OnCreated();
    ConnectModule(*this, ProxyOf<JxBombModule>(*this), InteractionTypeEnum::PushButton, [this] { HandlePass(); });
}

void ModBombComponent::Activate() {
    BombComponent::Activate();
    TellMod(*this, ProxyOf<JxBombModule>(*this).OnActivate);
}

/// What has taken itself away is nobody's task any more, unless the player is leaving the bomb.
void ModBombComponent::OnDestroyed() {
    BombComponent::OnDestroyed();
    const bool isPlaying =
        SceneManager::Instance && SceneManager::Instance->CurrentState() == SceneManager::State::Gameplay;
    if (!isPlaying || !Bomb || !Bomb->Owner().IsActiveInHierarchy()) return;
    // While the room is dark it just counts no more, since a pass would wake the needy modules.
    IsSolvable = IsActive;
    if (IsActive || Bomb->IsSolved()) HandlePass();
}

void ModNeedyComponent::OnLoadFromBundle() {
    RequiresTimerVisibility = ProxyOf<JxNeedyModule>(*this).RequiresTimerVisibility;
    ComponentType = ComponentTypeEnum::NeedyMod;
}

const std::string& ModNeedyComponent::GetModComponentType() const {
    return ProxyOf<JxNeedyModule>(*this).ModuleType;
}

std::string ModNeedyComponent::GetModuleDisplayName() const {
    return ProxyOf<JxNeedyModule>(*this).ModuleDisplayName;
}

void ModNeedyComponent::OnCreated() {
    auto& module = ProxyOf<JxNeedyModule>(*this);
    CountdownTime = module.CountdownTime;
    ResetDelayMin = module.ResetDelayMin;
    ResetDelayMax = module.ResetDelayMax;
    NeedyComponent::OnCreated();
    ConnectModule(*this, module, InteractionTypeEnum::Needy, [this] { OnSolved(); });
    module.GetNeedyTimeRemainingHandler.Add(this, &ModNeedyComponent::GetNeedyTimeRemaining);
    module.SetNeedyTimeRemainingHandler.Add(this, &ModNeedyComponent::SetNeedyTimeRemaining);
}

void ModNeedyComponent::Activate() {
    NeedyComponent::Activate();
    TellMod(*this, ProxyOf<JxNeedyModule>(*this).OnActivate);
}

float ModNeedyComponent::GetNeedyTimeRemaining() const {
    return State() == NeedyStateEnum::Running ? timer->TimeRemaining : -1;
}

void ModNeedyComponent::SetNeedyTimeRemaining(float newTime) {
    if (State() != NeedyStateEnum::Running) return;
    // With nothing left it runs out in the next frame. Only one that begins with no time has no end.
    const bool hasLimit = timer->TimeRemaining > 0;
    timer->TimeRemaining = hasLimit ? std::max(newTime, std::numeric_limits<float>::min()) : newTime;
}

void ModNeedyComponent::ChangeState(NeedyStateEnum newState) {
    NeedyComponent::ChangeState(newState);
    const auto& module = ProxyOf<JxNeedyModule>(*this);
    if (newState == NeedyStateEnum::Running)
        TellMod(*this, module.OnNeedyActivation);
    else if (newState == NeedyStateEnum::Terminated || newState == NeedyStateEnum::BombComplete)
        TellMod(*this, module.OnNeedyDeactivation);
}

void ModNeedyComponent::OnTimerExpired() {
    NeedyComponent::OnTimerExpired();
    TellMod(*this, ProxyOf<JxNeedyModule>(*this).OnTimerExpired);
}

void ModNeedyComponent::OnTimerWarn() {
    if (ProxyOf<JxNeedyModule>(*this).WarnAtFiveSeconds) NeedyComponent::OnTimerWarn();
}

}  // namespace game
