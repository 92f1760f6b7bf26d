#pragma once

#include "engine/audio/Voice.h"
#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include "modules/parts/IButtonParent.h"

namespace engine {
class Text;
}

namespace game {

class KeypadButton;
class VertexColor;

/// The clock on the table. It shows the time of day, and rings at a bad moment until it is snoozed or gives up.
class AlarmClock : public engine::Component, public IButtonParent {
public:
    engine::Ptr<KeypadButton> SnoozeButton;
    engine::Ptr<engine::Text> TimeText;
    engine::Ptr<VertexColor> Glow;  ///< on the surface below the anchor
    engine::Ptr<engine::GameObject> LightGlowAnchor;
    float LightGlowDistance = 1;  ///< lifted this high, it throws no glow
    float MaxAlarmClockBuzzerTime = 20;
    float BlinkTime = 0.5f;

    bool IsOn() const { return isOn; }
    void TurnOn();
    void TurnOff();

    /// Silences a clock that rings, and sets off one that does not.
    bool ButtonDown(int index) override;
    bool IsLocked() const override { return false; }

private:
    void OnStarted() override;
    void OnLateStep() override;
    void OnDisabled() override;

    void UpdateGlow();
    void UpdateTimeDisplay();
    engine::Task Blink();
    void ShowDisplay(bool shown);

    bool isOn = false;
    engine::Voice alarmClockBuzzerSound;
    engine::Color glowFullColor;
    float glowYPos = 0;
    std::int64_t shownMinute = -1;  ///< counted from the epoch

    BOOST_DESCRIBE_CLASS(AlarmClock, (engine::Component),
                         (SnoozeButton, TimeText, Glow, LightGlowAnchor, LightGlowDistance, MaxAlarmClockBuzzerTime,
                          BlinkTime),
                         (), ())
};

}  // namespace game
