#include "flow/states/GameplayState.h"

#include "core/Bomb.h"
#include "core/TimerComponent.h"
#include "engine/Engine.h"
#include "progress/Mission.h"

namespace game {

Bomb* GameplayState::Bomb() const {
    return Bombs.empty() ? nullptr : Bombs.front().Get();
}

float GameplayState::GetTimeRemaining() const {
    float least = std::numeric_limits<float>::infinity();
    for (const game::Bomb* bomb : Bombs)
        if (bomb) least = std::min(least, bomb->GetTimer()->TimeRemaining);
    return least;
}

float GameplayState::AdjustTime(float realSeconds) const {
    return Bomb() ? realSeconds * Bomb()->GetTimer()->GetRate() : realSeconds;
}

float GameplayState::GetTotalRoundTime() const {
    return Mission ? Mission->GeneratorSetting.TimeLimit : 0;
}

float GameplayState::GetElapsedRealTime() const {
    if (!realTimeRoundStart) return 0;
    return static_cast<float>(realTimeRoundEnd.value_or(engine::Time::RealNow()) - *realTimeRoundStart);
}

void GameplayState::OnBombSolved() {
    OnRoundEnd();
}

void GameplayState::OnDetonate() {
    OnRoundEnd();
}

void GameplayState::OnRoundEnd() {
    realTimeRoundEnd = engine::Time::RealNow();
}

NeedyActivationUI* GameplayState::NeedyActivationUI() const {
    return nullptr;
}

}  // namespace game
