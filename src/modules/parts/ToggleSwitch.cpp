#include "modules/parts/ToggleSwitch.h"

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "modules/parts/Punch.h"

namespace game {

ENGINE_REGISTER(ToggleSwitch);

void ToggleSwitch::SetInitialState(bool on) {
    toggleState = on;
    flip.Cancel();
    Owner().SetLocalRotation(StateRotation());
}

void ToggleSwitch::Interact() {
    Toggle();
    InteractiveObject::Interact();
}

void ToggleSwitch::Toggle() {
    toggleState = !toggleState;
    flip.Cancel();
    flip = engine::Tween::RotateLocal(Owner(), StateRotation(), AnimationTime).Then([this] {
        InvokeOnInteractComplete();
    });
    OnToggle(toggleState);
    Punch(Owner(), HapticType::ToggleSwitch);
    engine::Audio::PlayAt("press-in", Owner().Position());
}

engine::Quat ToggleSwitch::StateRotation() const {
    return engine::Euler(toggleState ? engine::Vec3(OnStateXRotation, OnStateYRotation, OnStateZRotation)
                                     : engine::Vec3(OffStateXRotation, OffStateYRotation, OffStateZRotation));
}

}  // namespace game
