#include "flow/visuals/AdjustableIntensityLED.h"

#include "engine/Engine.h"
#include "engine/render/assets/Material.h"
#include "engine/time/Tween.h"

namespace game {

ENGINE_REGISTER(AdjustableIntensityLED);

void AdjustableIntensityLED::SetIntensity(float targetIntensity, float time, bool hold) {
    if (hold) StopAllTasks();
    engine::Tween::Value(*this, currentIntensity, targetIntensity, time, [this](float intensity) {
        currentIntensity = intensity;
        LEDRenderer->OwnMaterial().BlendAmount = intensity;
        if (LightGlow) LightGlow->SetLocalScale(engine::Vec3(engine::Clamp01(intensity)));
    });
}

void AdjustableIntensityLED::Blink(float blinkDuration, float maxIntensity) {
    StopAllTasks();
    StartTask(BlinkRoutine(blinkDuration, maxIntensity));
}

engine::Task AdjustableIntensityLED::BlinkRoutine(float blinkDuration, float maxIntensity) {
    for (bool on = true;; on = !on) {
        SetIntensity(on ? maxIntensity : 0, blinkDuration / 2, /*hold=*/false);
        co_await engine::Seconds(blinkDuration);
    }
}

}  // namespace game
