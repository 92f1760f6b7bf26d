#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

namespace game {

/// One lamp of the knob's pattern: dark, lit, or blinking because time is short.
class NeedyKnobLED : public engine::Component {
public:
    float PanicBlinkRate = 0.25f;  ///< seconds of each half of the blink
    engine::Ptr<engine::Renderer> InactiveLED;
    engine::Ptr<engine::GameObject> PassLED;

    // Both end the blinking.
    void SetInactive();
    void SetPass();
    /// Does nothing while it blinks.
    void StartPanic();
    /// Leaves it lit or dark, as it is.
    void StopPanic() { panicTask.Stop(); }

private:
    void OnCreated() override { SetLit(false); }

    void SetLit(bool lit);
    engine::Task BlinkRoutine();

    engine::TaskHandle panicTask;

    BOOST_DESCRIBE_CLASS(NeedyKnobLED, (engine::Component), (PanicBlinkRate, InactiveLED, PassLED), (), ())
};

}  // namespace game
