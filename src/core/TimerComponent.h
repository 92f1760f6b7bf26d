#pragma once

#include "core/BombComponent.h"

namespace engine {
class Renderer;
class Text;
}  // namespace engine

namespace game {

class StrikeIndicator;

/// The bomb's countdown. It fills a slot like a module, carries the strike lamps, ticks and beeps once a second, and
/// detonates the bomb at zero.
class TimerComponent : public BombComponent {
public:
    engine::Ptr<engine::Text> text;
    engine::Ptr<game::StrikeIndicator> StrikeIndicator;
    engine::OptionalPtr<engine::Renderer> LightGlow;
    bool ShowMilliseconds = true;  ///< seconds and hundredths under one minute

    float TimeRemaining = 0;  ///< a little below zero after the frame of the explosion
    /// Whole seconds, in every frame in which the remaining ones change.
    engine::Event<void(int elapsed, int remaining)> TimerTick;

    /// "05:00", or "59.99" under a minute.
    static std::string GetFormattedTime(float time, bool showMilliseconds);

    /// Sets the time from which the countdown starts.
    void SetTimeRemaing(float time);
    void SubtractTime(float deltaTime);
    float TimeElapsed() const { return initialTime - TimeRemaining; }
    /// Seconds counted down in each second of the game.
    float GetRate() const { return rateModifier; }
    void SetRateModifier(float newRate) { rateModifier = newRate; }

    /// Does nothing on a solved bomb.
    void StartTimer();
    void StopTimer() { isUpdating = false; }
    bool IsUpdating() const { return isUpdating; }

    /// Switches the digits and their glow on or off.
    void ShowDisplay(bool shown);
    void UpdateDisplay();
    /// Hides and shows the digits twice within that many seconds.
    void Blink(float blinkTime);

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnStep() override;

    void Tick(int second);
    engine::Task BlinkRoutine(float blinkTime);

    bool isUpdating = false;
    float rateModifier = 1;
    int lastSecondDisplayed = 0;
    float initialTime = 0;
    double roundedOff = 0;  ///< what `TimeRemaining` could not hold after the last step

    BOOST_DESCRIBE_CLASS(TimerComponent, (BombComponent), (text, StrikeIndicator, LightGlow, ShowMilliseconds), (), ())
};

}  // namespace game
