#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

namespace game {

class AdjustableIntensityLED;

/// The freeplay device's gauge: a needle for how hard the chosen bomb is, and a lamp that warns of the worst.
class DifficultyIndicator : public engine::Component {
public:
    static constexpr float MAX_DIFFICULTY = 10;

    engine::Ptr<engine::GameObject> Needle;
    engine::Ptr<AdjustableIntensityLED> RedLED;
    float MinDifficultyRotation = 0;  ///< degrees about the needle's y
    float MaxDifficultyRotation = 0;
    float NeedleTime = 0.1f;
    engine::Ease TweenType = engine::Ease::Linear;

    float Difficulty() const { return difficulty; }
    void SetDifficulty(float value);
    void Configure(float secondsToSolve, int moduleCount, bool hasNeedy, bool isHardcore);

private:
    float difficulty = 0;
    engine::Tween swing;

    BOOST_DESCRIBE_CLASS(DifficultyIndicator, (engine::Component),
                         (Needle, RedLED, MinDifficultyRotation, MaxDifficultyRotation, NeedleTime, TweenType), (), ())
};

}  // namespace game
