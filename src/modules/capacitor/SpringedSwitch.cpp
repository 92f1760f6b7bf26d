#include "modules/capacitor/SpringedSwitch.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/time/Tween.h"
#include "modules/parts/Punch.h"

namespace game {

ENGINE_REGISTER(SpringedSwitch);

void SpringedSwitch::Interact() {
    isBeingPushed = true;
    SetAnimation(AnimationState::PushDown);
    OnPush();
    Punch(Owner(), HapticType::SpringedSwitch, PunchAmplitudeModifier);
    engine::Audio::PlayAt("press-in", Owner().Position());
}

void SpringedSwitch::InteractEnded() {
    if (std::exchange(isBeingPushed, false)) {
        SetAnimation(AnimationState::Release);
        engine::Audio::PlayAt("press-release", Owner().Position());
    }
    OnRelease();
    InteractiveObject::InteractEnded();
}

void SpringedSwitch::SetAnimation(AnimationState state) {
    engine::Tween::CancelAll(Owner());
    const auto swing = [this](engine::Vec3 angles, float seconds) {
        return engine::Tween::RotateLocal(Owner(), engine::Euler(angles), seconds).Eased(engine::Ease::OutQuint);
    };
    if (state == AnimationState::PushDown)
        swing(RotationPushed, PushDuration).Then([this] { InvokeOnInteractComplete(); });
    else
        swing(RotationIdle, ReleaseDuration);
}

}  // namespace game
