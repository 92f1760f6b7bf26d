#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <vector>

#include "engine/time/Ease.h"

namespace game {

/// A vibration for a tracked controller, authored as its intensity over time.
struct HapticCurve {
    struct Key {
        float Time = 0;
        float Value = 0;
        engine::Ease Easing = engine::Ease::Linear;  ///< of the way from the key before
        BOOST_DESCRIBE_CLASS(Key, (), (Time, Value, Easing), (), ())
    };
    /// One strength for each sample.
    using Clip = std::vector<std::uint8_t>;

    static constexpr int SAMPLES_PER_SECOND = 320;

    std::vector<Key> Curve;  ///< by time; it begins again after its last key
    float TimeScale = 1;
    int RepeatCount = 0;
    int IntensityScale = 1;
    float OscillationsPerSecond = 0;

    /// In seconds; 0 without keys, or when its time stands still.
    float TotalDuration() const;
    static Clip CreateControllerHapticsClipFromCurve(const HapticCurve& hapticCurve);

private:
    float ValueAt(float time) const;

    BOOST_DESCRIBE_CLASS(HapticCurve, (), (Curve, TimeScale, RepeatCount, IntensityScale, OscillationsPerSecond), (),
                         ())
};

}  // namespace game
