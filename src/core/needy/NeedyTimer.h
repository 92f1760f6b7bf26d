#pragma once

#include "engine/scene/Component.h"

namespace game {

class NeedyComponent;
class SevenSegDisplay;

/// The countdown of a needy module's active phase, with its display.
class NeedyTimer : public engine::Component {
public:
    engine::Ptr<SevenSegDisplay> Display;
    float TotalTime = 0;
    float WarnTime = 5;  ///< seconds left at which the warning starts

    engine::Ptr<NeedyComponent> ParentComponent;
    float TimeRemaining = 0;  ///< handlers may change it
    engine::Event<void()> OnTimerExpire;
    engine::Event<void()> OnTimerWarn;
    engine::Event<void()> OnTimerWarnOff;

    void StartTimer() { SetRunning(true); }
    void StopTimer() { SetRunning(false); }
    bool IsRunning() const { return isRunning; }
    /// Back to the full time.
    void Reset();
    void UpdateSevenSegText();

private:
    void OnCreated() override { Reset(); }
    void OnStep() override;

    void SetRunning(bool running);

    bool isRunning = false;
    bool isWarning = false;

    BOOST_DESCRIBE_CLASS(NeedyTimer, (engine::Component), (Display, TotalTime, WarnTime), (), ())
};

}  // namespace game
