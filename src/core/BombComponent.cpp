#include "core/BombComponent.h"

#include <typeindex>

#include "core/Bomb.h"
#include "core/BombEvents.h"
#include "core/ModuleTouchUI.h"
#include "core/StatusLight.h"
#include "core/TimerComponent.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "progress/ProgressionManager.h"
#include "progress/RecordManager.h"
#include "progress/StatsIDs.h"
#include "progress/StatsManager.h"
#include "progress/missions/MissionUtil.h"

namespace game {
namespace {

/// None where the module has no place for it, or a mod has cleared it away.
StatusLight* LampOf(const BombComponent& module) {
    return module.StatusLightParent ? module.StatusLightParent->StatusLight.Get() : nullptr;
}

}  // namespace

ENGINE_REGISTER(BombComponent);

int BombComponent::AssignNextModuleIndex(const std::type_info& moduleClass) {
    static std::map<std::type_index, int> moduleCounts;
    return ++moduleCounts[moduleClass];
}

void BombComponent::OnCreated() {
    const std::type_info& ownClass = typeid(*this);
    logger = engine::Logger(fmt::format("{} #{}", engine::SimpleNameOf(ownClass), AssignNextModuleIndex(ownClass)));
    touchUI = ModuleTouchUI::CreateFor(Owner(), TouchUITemplate);
}

void BombComponent::OnStarted() {
    if (auto* selectable = GetComponent<Selectable>()) selectable->FocusOnInteraction = true;
    if (auto* holdable = Bomb ? Bomb->GetComponent<FloatingHoldable>() : nullptr)
        ModuleTouchUI::FollowFocus(*holdable, *this, [this] { ShowTouchUI(); }, [this] { HideTouchUI(); });
}

void BombComponent::OnDisabled() {
    StopAllTasks();
}

void BombComponent::OnDestroyed() {
    if (!touchUI) return;
    touchUI->CancelShowing();
    engine::Destroy(&touchUI->Owner());
}

void BombComponent::HandleStrike(InteractionTypeEnum interactionType) {
    StrikeSource source;
    source.ComponentType = ComponentType;
    source.InteractionType = interactionType;
    if (Bomb && Bomb->GetTimer()) source.Time = Bomb->GetTimer()->TimeElapsed();
    if (ComponentType == ComponentTypeEnum::Mod || ComponentType == ComponentTypeEnum::NeedyMod)
        source.ComponentName = GetModuleDisplayName();
    RecordManager::Instance().RecordStrike(source);

    const bool finalStrike = OnStrike(this);
    if (StatusLight* lamp = LampOf(*this); OnStrike && lamp) lamp->FlashStrike();
    BombComponentEvents::OnComponentStrike(*this, finalStrike);
    StatsManager::Instance().RecordStatChange(StatsIDs::STAT_STRIKES, 1);
}

void BombComponent::HandlePass() {
    if (IsSolved) return;
    IsSolved = IsSolvable;
    logger.Info("Pass");

    if (StatusLight* lamp = LampOf(*this); OnPass && lamp) lamp->SetPass();
    const bool finalPass = OnPass(this);
    BombComponentEvents::OnComponentPass(*this, finalPass);
    if (IsSolvable) RecordDisarmed();
}

void BombComponent::RecordDisarmed() const {
    ProgressionManager& progression = ProgressionManager::Instance();
    StatsManager& stats = StatsManager::Instance();
    progression.RecordDisarmedComponent(ComponentType);
    stats.RecordStatChange(StatsIDs::STAT_MODULES_DISARMED, 1);
    stats.ReplaceStatValue(StatsIDs::STAT_MODULE_TYPE_PROGRESS, progression.GetDisarmedComponentTypes().size());
}

const IBombFacts& BombComponent::BombFacts() const {
    return Bomb->WidgetManager;
}

bool BombComponent::HasBombDetonated() const {
    return Bomb && Bomb->HasDetonated();
}

std::string BombComponent::GetModuleDisplayName() const {
    return MissionUtil::GetLocalizedModuleName(ComponentType);
}

void BombComponent::ShowTouchUI() {
    isFocused = true;
    if (!touchUI) return;
    if (CanShowTouchUi())
        touchUI->ShowFor(*this);
    else
        touchUI->CancelShowing();
}

void BombComponent::HideTouchUI() {
    isFocused = false;
    if (touchUI) touchUI->Hide();
}

}  // namespace game
