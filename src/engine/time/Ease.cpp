#include "engine/time/Ease.h"

#include <cmath>
#include <iterator>
#include <numbers>

namespace engine {
namespace {

constexpr float PI = std::numbers::pi_v<float>;

float Bounce(float t) {
    constexpr float STIFFNESS = 7.5625f;
    const auto arc = [fall = 1 - t](float centre, float height) {
        return height - STIFFNESS * (fall - centre / 2.75f) * (fall - centre / 2.75f);
    };
    return std::fmax(std::fmax(arc(0, 1), arc(1.5f, 1.0f / 4)),
                     std::fmax(arc(2.25f, 1.0f / 16), arc(2.625f, 1.0f / 64)));
}

float Punch(float t) {
    constexpr float FIRST_CREST = 0.624f;
    return std::sin(t * 2 * PI / 0.3f) * std::exp2(-10 * t) * (1 - t * t) / FIRST_CREST;
}

/// The "in" form of each family, in the enumeration's order. The other two forms are made by mirroring it.
constexpr float (*FAMILIES[])(float) = {
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return 1 - std::cos(t * PI / 2); },
    [](float t) { return std::exp2(10 * (t - 1)); },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    Bounce,
    [](float t) { return t * t * (2.70158f * t - 1.70158f); },
    [](float t) { return std::exp2(10 * (t - 1)) * std::cos((t - 1) * 2 * PI / 0.3f); },
};
enum Form { IN, OUT, IN_OUT, FORMS };
static_assert(static_cast<int>(Ease::InQuad) + std::size(FAMILIES) * FORMS == static_cast<int>(Ease::Punch));

}  // namespace

float Evaluate(Ease ease, float t) {
    if (t <= 0) return 0;
    if (t >= 1) return ease == Ease::Punch ? 0 : 1;
    if (ease == Ease::Linear) return t;
    if (ease == Ease::Punch) return Punch(t);

    const int index = static_cast<int>(ease) - static_cast<int>(Ease::InQuad);
    const auto in = FAMILIES[index / FORMS];
    if (index % FORMS == IN) return in(t);
    if (index % FORMS == OUT) return 1 - in(1 - t);
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

}  // namespace engine
