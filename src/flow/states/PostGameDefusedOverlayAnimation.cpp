#include "flow/states/PostGameDefusedOverlayAnimation.h"

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/CameraEffect.h"
#include "engine/time/Tween.h"

namespace game {
namespace {

constexpr float GREYSCALE = 0.88f;
constexpr float RAMP_OFFSET = -0.06f;

}  // namespace

ENGINE_REGISTER(PostGameDefusedOverlayAnimation);

engine::Task PostGameDefusedOverlayAnimation::Play(float delay) {
    if (delay > 0) {
        co_await engine::Seconds(delay);
    }
    DimScreen();
    DefusedAnimator->Play("Defused_Overlay");
}

void PostGameDefusedOverlayAnimation::DimScreen() {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera) return;
    effect = &camera->Owner().AddComponent<engine::CameraEffect>();
    effect->RampOffset = RAMP_OFFSET;
    engine::Tween::Value(*effect, 0, 1, duration, [dimming = effect](float amount) {
        dimming->Greyscale = GREYSCALE * amount;
        dimming->Blur = amount;
    });
}

void PostGameDefusedOverlayAnimation::OnDisabled() {
    engine::Destroy(effect);
}

}  // namespace game
