#include "flow/visuals/PulsingEmissive.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"

namespace game {

ENGINE_REGISTER(PulsingEmissive);

void PulsingEmissive::SetPulsing(bool on) {
    if (on && !pulsing) Sync();
    pulsing = on;
}

void PulsingEmissive::OnStep() {
    if (pulsing) {
        timePassed = engine::Repeat(timePassed + engine::Time::Delta(), TotalDuration());
        Show(GetValue(timePassed));
    } else if (value > 0) {
        Show(std::max(0.0f, value - engine::Time::Delta() / QuickOutTime));
    }
}

void PulsingEmissive::OnDisabled() {
    Sync();
    Show(0);
}

float PulsingEmissive::GetValue(float t) const {
    if (t < InTime) return t / InTime;
    const float falling = t - InTime - EmissivePause;
    if (falling < 0) return 1;
    return falling < OutTime ? 1 - falling / OutTime : 0;
}

void PulsingEmissive::Show(float newValue) {
    value = newValue;
    auto* renderer = GetComponent<engine::Renderer>();
    if (!renderer) return;
    for (std::size_t i = 0; i < renderer->Materials.size(); ++i)
        renderer->OwnMaterial(i).Emission = EmissiveColour * value;
}

}  // namespace game
