#include "flow/props/AlarmClock.h"

#include <ctime>

#include "core/EnvironmentEvents.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "flow/visuals/VertexColor.h"
#include "modules/parts/KeypadButton.h"
#include "platform/Util.h"
#include "progress/DemoManager.h"

namespace game {
namespace {

using engine::Audio;

const engine::Logger alarmClockLog("AlarmClock");

bool IsSoundDisabled() {
    return DemoManager::Instance().Settings.DisableAlarmClockSound;
}

}  // namespace

ENGINE_REGISTER(AlarmClock);

void AlarmClock::OnStarted() {
    SnoozeButton->ParentComponent = this;
    glowFullColor = Glow->VertColor;
    glowYPos = Glow->Owner().Position().y;
}

void AlarmClock::OnLateStep() {
    if (isOn && IsSoundDisabled()) TurnOff();
    UpdateGlow();
    UpdateTimeDisplay();
}

// However the round is left, mods that have heard the alarm begin hear it end.
void AlarmClock::OnDisabled() {
    if (std::exchange(isOn, false)) EnvironmentEvents::OnAlarmClockChange(false);
}

void AlarmClock::UpdateGlow() {
    const engine::Vec3 anchor = LightGlowAnchor->Position();
    Glow->Owner().SetPosition({anchor.x, glowYPos, anchor.z});
    const float lift = (anchor.y - glowYPos) / LightGlowDistance;
    Glow->VertColor = engine::Lerp(glowFullColor, glowFullColor.WithAlpha(0), lift * lift);
}

void AlarmClock::UpdateTimeDisplay() {
    const std::time_t now = std::time(nullptr);
    if (std::exchange(shownMinute, now / 60) == now / 60) return;
    const std::tm local = *std::localtime(&now);
    TimeText->Content = fmt::format("{:02}:{:02}", local.tm_hour, local.tm_min);
}

void AlarmClock::TurnOn() {
    alarmClockLog.Debug("TurnOn");
    if (isOn || IsSoundDisabled()) return;
    isOn = true;
    alarmClockBuzzerSound = Audio::PlayFollowing("alarm_clock_beep", Owner()).StopWithObject();
    StartTask(Util::PerformDelegateAfterDelayRoutine(MaxAlarmClockBuzzerTime, [this] { TurnOff(); }));
    StartTask(Blink());
    EnvironmentEvents::OnAlarmClockChange(true);
}

void AlarmClock::TurnOff() {
    alarmClockLog.Debug("TurnOff");
    if (!std::exchange(isOn, false)) return;
    StopAllTasks();
    ShowDisplay(true);
    alarmClockBuzzerSound.Stop();
    Audio::PlayFollowing("alarm_clock_snooze", Owner());
    EnvironmentEvents::OnAlarmClockChange(false);
}

engine::Task AlarmClock::Blink() {
    for (bool shown = false;; shown = !shown) {
        ShowDisplay(shown);
        co_await engine::Seconds(BlinkTime / 2);
    }
}

void AlarmClock::ShowDisplay(bool shown) {
    TimeText->SetEnabled(shown);
    Glow->NeedComponent<engine::Renderer>().SetEnabled(shown);
}

bool AlarmClock::ButtonDown(int) {
    if (IsSoundDisabled())
        Audio::PlayFollowing("press-in", Owner());
    else if (isOn)
        TurnOff();
    else
        TurnOn();
    return false;
}

}  // namespace game
