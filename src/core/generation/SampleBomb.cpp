#include "core/generation/SampleBomb.h"

#include "core/Bomb.h"
#include "core/TimerComponent.h"
#include "core/generation/BombGenerator.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableSpawnPoint.h"
#include "engine/Engine.h"
#include "input/QvInputManager.h"
#include "platform/objects/SceneTemplates.h"
#include "rules/RuleManager.h"

namespace game {

ENGINE_REGISTER(SampleBomb);

BombGenerator& SampleBomb::CreateGenerator() {
    QvInputManager::Create();
    if (!RuleManager::Instance().CurrentRules) RuleManager::Instance().Initialize();
    if (!SceneTemplates::Instance) engine::Instantiate(engine::Templates::Get("bomb/SceneTemplates"));
    return engine::Instantiate(*SceneTemplates::Instance->BombGenerator).NeedComponent<BombGenerator>();
}

Bomb& SampleBomb::Build(BombGenerator& generator, const GeneratorSetting& setting, int seed) {
    return generator.CreateBomb(setting, generator.Owner().GetOrAddComponent<HoldableSpawnPoint>(), seed);
}

void SampleBomb::OnCreated() {
    Bomb = &Build(CreateGenerator(), Setting, Seed);
    Bomb->Owner().SetParent(&Owner(), engine::Keep::LocalPose);
}

void SampleBomb::OnStep() {
    SetEnabled(false);
    if (auto* holdable = Bomb->GetComponent<FloatingHoldable>()) holdable->Initialize();
    Bomb->WidgetManager.ActivateAllWidgets();
    Bomb->ActivateComponents();
    for (int i = 0; i < Strikes; ++i) Bomb->OnStrike(nullptr);
    if (StartsTimer) Bomb->GetTimer()->StartTimer();
}

}  // namespace game
