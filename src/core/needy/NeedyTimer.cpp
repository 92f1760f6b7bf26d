#include "core/needy/NeedyTimer.h"

#include "core/needy/SevenSegDisplay.h"
#include "engine/data/TypeOf.h"
#include "engine/time/Time.h"

namespace game {

ENGINE_REGISTER(NeedyTimer);

void NeedyTimer::Reset() {
    TimeRemaining = TotalTime;
    isWarning = false;
    UpdateSevenSegText();
}

void NeedyTimer::SetRunning(bool running) {
    Display->SetOn(running);
    isRunning = running;
    isWarning = false;
}

void NeedyTimer::OnStep() {
    if (!isRunning || TimeRemaining <= 0) return;
    TimeRemaining -= engine::Time::Delta();
    if (TimeRemaining <= WarnTime && !isWarning) {
        isWarning = true;
        OnTimerWarn();
    }
    if (TimeRemaining <= 0) {
        OnTimerExpire();
        StopTimer();
    }
    if (TimeRemaining > WarnTime && isWarning) {
        isWarning = false;
        OnTimerWarnOff();
    }
    UpdateSevenSegText();
}

void NeedyTimer::UpdateSevenSegText() {
    Display->SetDisplayValue(std::lrint(TimeRemaining));  // halves go to the even neighbour
}

}  // namespace game
