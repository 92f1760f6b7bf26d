#include "modules/knob/NeedyKnobLED.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"

namespace game {

ENGINE_REGISTER(NeedyKnobLED);

void NeedyKnobLED::SetInactive() {
    StopPanic();
    SetLit(false);
}

void NeedyKnobLED::SetPass() {
    StopPanic();
    SetLit(true);
}

void NeedyKnobLED::StartPanic() {
    if (!panicTask.IsRunning()) panicTask = StartTask(BlinkRoutine());
}

void NeedyKnobLED::SetLit(bool lit) {
    PassLED->SetActive(lit);
    InactiveLED->SetEnabled(!lit);
}

engine::Task NeedyKnobLED::BlinkRoutine() {
    for (bool lit = true;; lit = !lit) {
        SetLit(lit);
        co_await engine::Seconds(PanicBlinkRate);
    }
}

}  // namespace game
