#include "menus/freeplay/DifficultyIndicator.h"

#include "engine/Engine.h"
#include "flow/visuals/AdjustableIntensityLED.h"

namespace game {
namespace {

constexpr float NEEDY_DIFFICULTY = 1;
constexpr float HARDCORE_DIFFICULTY = 2;
constexpr float WARNING_DIFFICULTY = 6;

constexpr float FASTEST_BLINK = 0.1f;
constexpr float SLOWEST_BLINK = 0.5f;

}  // namespace

ENGINE_REGISTER(DifficultyIndicator);

void DifficultyIndicator::Configure(float secondsToSolve, int moduleCount, bool hasNeedy, bool isHardcore) {
    const float modulesInMinute = 60 * static_cast<float>(moduleCount) / secondsToSolve;
    SetDifficulty(std::expm1(modulesInMinute) + hasNeedy * NEEDY_DIFFICULTY + isHardcore * HARDCORE_DIFFICULTY);
}

void DifficultyIndicator::SetDifficulty(float value) {
    difficulty = std::clamp(value, 0.0f, MAX_DIFFICULTY);
    const float share = difficulty / MAX_DIFFICULTY;
    const float angle = engine::Lerp(MinDifficultyRotation, MaxDifficultyRotation, share);
    swing.Cancel();
    swing = engine::Tween::RotateLocal(*Needle, engine::Euler(0, angle, 0), NeedleTime).Eased(TweenType);

    if (difficulty < WARNING_DIFFICULTY)
        RedLED->SetIntensity(0, FASTEST_BLINK, /*hold=*/true);
    else
        RedLED->Blink(std::min(FASTEST_BLINK + (1 - share) * SLOWEST_BLINK, SLOWEST_BLINK), 1);
}

}  // namespace game
