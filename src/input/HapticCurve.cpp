#include "input/HapticCurve.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game {

float HapticCurve::TotalDuration() const {
    if (Curve.empty() || TimeScale <= 0) return 0;
    return std::max(Curve.back().Time * static_cast<float>(RepeatCount + 1) / TimeScale, 0.0f);
}

HapticCurve::Clip HapticCurve::CreateControllerHapticsClipFromCurve(const HapticCurve& hapticCurve) {
    const float duration = hapticCurve.TotalDuration();
    Clip clip(static_cast<std::size_t>(duration * SAMPLES_PER_SECOND));
    for (std::size_t i = 0; i < clip.size(); ++i) {
        const float phase = i * 2 * std::numbers::pi_v<float> / SAMPLES_PER_SECOND * hapticCurve.OscillationsPerSecond;
        const float strength = hapticCurve.ValueAt(duration / clip.size() * i * hapticCurve.TimeScale) *
                               std::cos(phase) * hapticCurve.IntensityScale;
        // Only the low byte is kept: a strength beyond 255 begins again at 0.
        clip[i] = static_cast<std::uint8_t>(std::fmod(std::max(strength, 0.0f), 256.0f));
    }
    return clip;
}

float HapticCurve::ValueAt(float time) const {
    time = std::fmod(time, Curve.back().Time);
    const auto next = std::ranges::upper_bound(Curve, time, {}, &Key::Time);
    if (next == Curve.begin()) return next->Value;
    const Key& last = next[-1];
    if (next == Curve.end()) return last.Value;
    const float share = (time - last.Time) / (next->Time - last.Time);
    return std::lerp(last.Value, next->Value, engine::Evaluate(next->Easing, share));
}

}  // namespace game
