#include "core/Bomb.h"

#include "core/BombEvents.h"
#include "core/StrikeIndicator.h"
#include "core/TimerComponent.h"
#include "core/generation/BombFace.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/scene/PrototypeCheck.h"
#include "flow/states/GameplayState.h"
#include "input/QvInputManager.h"
#include "progress/RecordManager.h"

namespace game {
namespace {

const engine::Logger bombLog("Bomb");

/// The timer's rate after the first strike, the second and so on. Further strikes leave it.
constexpr std::array RATES_AFTER_STRIKES{1.25f, 1.5f, 1.75f, 2.0f};

float SecondsPlayed(const TimerComponent* timer) {
    if (!timer) return 0;
    // The report subtracts it from the mission's time, and a bomb that a mod has added may have another.
    const GameplayState* round = GameplayState::Current();
    return round ? round->GetTotalRoundTime() - timer->TimeRemaining : timer->TimeElapsed();
}

void RecordExplosion(GameResultEnum result, const TimerComponent* timer) {
    const GameplayState* round = GameplayState::Current();
    const float realSeconds = round ? round->GetElapsedRealTime() : 0;
    RecordManager::Instance().SetResult(result, SecondsPlayed(timer), realSeconds);
}

}  // namespace

ENGINE_REGISTER(Bomb);

const bool CHECKS_BOMB = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (!object.GetComponent<Bomb>()) return;
    if (const auto* node = object.GetComponent<Selectable>())
        engine::RequireReference(node->Highlight, "Selectable", "Highlight");
    if (const auto* holdable = object.GetComponent<FloatingHoldable>())
        engine::RequireReference(!holdable->Faces.empty(), "FloatingHoldable", "Faces");
});

void Bomb::SetTotalTime(float secondsToSolve) {
    if (GetTimer()) timer->SetTimeRemaing(secondsToSolve);
    TotalTime = secondsToSolve;
}

void Bomb::ActivateComponents() {
    if (hasDetonated) return;
    for (const auto& component : BombComponents)
        if (component) component->Activate();
}

bool Bomb::OnStrike(BombComponent* bombComponent) {
    if (isDetonating && !hasDetonated) return false;
    const std::string source = bombComponent ? engine::NameOf(bombComponent->ComponentType) : "None";
    bombLog.Debug("Strike from {0}! {1} / {2} strikes", source, NumStrikes + 1, NumStrikesToLose);
    if (NumStrikes + 1 == NumStrikesToLose) {
        RecordExplosion(GameResultEnum::ExplodedDueToStrikes, GetTimer());
        Detonate();
        return true;
    }

    engine::Audio::PlayAt("strike", Owner().Position());
    if (GetTimer() && NumStrikes < std::ssize(RATES_AFTER_STRIKES))
        timer->SetRateModifier(RATES_AFTER_STRIKES[NumStrikes]);
    ++NumStrikes;
    if (StrikeIndicator) StrikeIndicator->SetStrikeCount(NumStrikes);
    return false;
}

bool Bomb::OnPass(BombComponent*) {
    if (isDetonating) return false;
    RecordManager::Instance().RecordModulePass();
    if (!IsSolved()) return false;
    BombSolved();
    return true;
}

void Bomb::BombSolved() {
    bombLog.Info("A winner is you!!");
    isDefused = true;
    if (GetTimer()) {
        timer->StopTimer();
        timer->Blink(SOLVED_BLINK_SECONDS);
    }
    engine::Audio::PlayAt("bomb_defused", Owner().Position());
    BombEvents::OnBombSolved();
    if (GameplayState* round = GameplayState::Current()) round->OnBombSolved();
}

void Bomb::OnTimeUp() {
    RecordExplosion(GameResultEnum::ExplodedDueToTime, GetTimer());
    Detonate();
}

void Bomb::Detonate() {
    if (std::exchange(isDetonating, true)) return;
    BombEvents::OnBombDetonated();
    hasDetonated = true;

    bombLog.Info("Boom");
    engine::Audio::PlayAt("bomb_explode", Owner().Position());
    QvInputManager* input = QvInputManager::Instance;
    if (input) input->AddExplosionVibration();
    if (GetTimer()) timer->StopTimer();
    if (GameplayState* round = GameplayState::Current()) round->OnDetonate();
    Owner().SetActive(false);
    if (input) input->SetRootSelectable(nullptr);
}

bool Bomb::IsSolved() const {
    return GetSolvedComponentCount() == GetSolvableComponentCount();
}

int Bomb::GetSolvableComponentCount() const {
    return std::ranges::count_if(BombComponents, [](const auto& module) { return module && module->IsSolvable; });
}

int Bomb::GetSolvedComponentCount() const {
    return std::ranges::count_if(BombComponents,
                                 [](const auto& module) { return module && module->IsSolvable && module->IsSolved; });
}

TimerComponent* Bomb::GetTimer() const {
    for (auto module = BombComponents.begin(); !timer && module != BombComponents.end(); ++module)
        if (*module) timer = (*module)->GetComponent<TimerComponent>();
    return timer;
}

BombFace& Bomb::GetFace(FaceEnum face) const {
    if (face != FaceEnum::Front && face != FaceEnum::Rear) throw std::invalid_argument("Unknown face type!");
    return *Faces.at(static_cast<std::size_t>(face));
}

int Bomb::GetMaxModules() const {
    return SlotsOf(*this) - 1;
}

}  // namespace game
