#include "core/TimerComponent.h"

#include "core/Bomb.h"
#include "core/StrikeIndicator.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Text.h"

namespace game {
namespace {

const char* BeepFor(float rate) {
    if (rate > 1.25f) return "singlebeep";
    return rate > 1 ? "doublebeep_1.25" : "doublebeep";
}

int Floor(float seconds) {
    return static_cast<int>(std::floor(seconds));
}

}  // namespace

ENGINE_REGISTER(TimerComponent);

void TimerComponent::OnCreated() {
    BombComponent::OnCreated();
    ComponentType = ComponentTypeEnum::Timer;
    IsSolvable = false;
}

void TimerComponent::OnStarted() {
    BombComponent::OnStarted();
    UpdateDisplay();
}

void TimerComponent::SetTimeRemaing(float time) {
    TimeRemaining = initialTime = std::max(0.0f, time);
    UpdateDisplay();
}

void TimerComponent::SubtractTime(float deltaTime) {
    TimeRemaining = std::max(0.0f, TimeRemaining - deltaTime);
    UpdateDisplay();
}

void TimerComponent::StartTimer() {
    if (!Bomb->IsSolved()) isUpdating = true;
}

void TimerComponent::OnStep() {
    if (!isUpdating) return;
    // Equal frames are all rounded the same way, which would add up to seconds in a long round.
    const double exact = TimeRemaining + roundedOff - static_cast<double>(engine::Time::Delta()) * rateModifier;
    // A record keeps the time that has passed. From a time rounded like this, it comes back to exactly what was shown.
    TimeRemaining = initialTime - static_cast<float>(initialTime - exact);
    roundedOff = exact - TimeRemaining;
    UpdateDisplay();
    if (const int second = Floor(TimeRemaining); second != lastSecondDisplayed) Tick(second);
    if (TimeRemaining > 0) return;
    isUpdating = false;
    Bomb->OnTimeUp();
}

void TimerComponent::Tick(int second) {
    lastSecondDisplayed = second;
    TimerTick(Floor(TimeElapsed()), second);
    engine::Audio::PlayFollowing(BeepFor(rateModifier), Owner());
}

std::string TimerComponent::GetFormattedTime(float time, bool showMilliseconds) {
    time = std::max(0.0f, time);
    const int seconds = static_cast<int>(time);
    if (seconds >= 60 || !showMilliseconds) return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
    return fmt::format("{:02}.{:02}", seconds, static_cast<int>(time * 100.0) % 100);
}

void TimerComponent::ShowDisplay(bool shown) {
    if (text) text->SetEnabled(shown);
    if (LightGlow) LightGlow->SetEnabled(shown);
}

void TimerComponent::UpdateDisplay() {
    if (!text) return;
    std::string& shown = text->Content;
    shown = GetFormattedTime(TimeRemaining, ShowMilliseconds);
    // In a segment font a point has no width, and a blank has the colon's: so the digits keep their places.
    if (const std::size_t point = shown.find('.'); point != std::string::npos) shown.insert(point + 1, 1, ' ');
}

void TimerComponent::Blink(float blinkTime) {
    if (text) StartTask(BlinkRoutine(blinkTime));
}

engine::Task TimerComponent::BlinkRoutine(float blinkTime) {
    constexpr int PHASES = 4;
    for (int phase = 0; phase < PHASES; ++phase) {
        text->SetEnabled(phase % 2 == 1);
        co_await engine::Seconds(blinkTime / PHASES);
    }
}

}  // namespace game
