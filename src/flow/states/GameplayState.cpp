#include "flow/states/GameplayState.h"

#include "engine/Engine.h"

namespace game {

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
