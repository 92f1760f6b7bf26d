#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Ptr.h"

namespace engine {
class AudioSource;
}

namespace game {

/// Maps the audio clock onto a repeating cycle, whose position runs from 0 to 1. It fires events as the position
/// passes them, and starts clips so early that their beat lands on its position. All times are seconds of
/// `Audio::Clock`, and the position is worked out from them anew in each update, so it cannot drift.
class RhythmMaker {
public:
    enum class State { Normal, Stopping, Stopped };
    /// How a clip is started: at an exact time, after a delay, or in the frame in which it is due.
    enum class SchedulingType { EngineScheduled, Delayed, None };

    struct Sound {
        double LeadInTime = 0;  ///< from the start of the clip to its beat
        engine::Ptr<engine::AudioSource> Source;
        double SchedulingPrepTime = 1;  ///< how early a scheduled or delayed clip is handed to its source
    };

    /// The event's position, the position now, the beginning of the cycle in which it was passed, and the time now.
    using RhythmEvent =
        std::function<void(double passedValue, double newValue, double beatStartDSPTime, double currentDSPTime)>;
    using WarmUpEvent = std::function<void(double startDSPTime, double currentDSPTime)>;

    /// Throws for a time that is not above 0, as `SetTimePerCycle` does.
    RhythmMaker(double timePerCycle, SchedulingType type);
    RhythmMaker(const RhythmMaker&) = delete;
    RhythmMaker& operator=(const RhythmMaker&) = delete;

    State CurrentState() const { return currentState; }
    double TimePerCycle() const { return timePerCycle; }
    void SetTimePerCycle(double seconds);
    /// The position in the current cycle.
    double Value() const;
    double ValueToTime(double value) const { return timePerCycle * value; }
    double TimeToValue(double time) const { return time / timePerCycle; }

    /// The sound's beat falls on this position of every cycle.
    void RegisterSound(double value, const Sound& sound);
    /// A position outside the cycle is an error in the log.
    void AddRhythmEvent(double value, RhythmEvent event);
    void AddWarmUpEvent(double sort, WarmUpEvent event);

    // These do nothing for a sound without a source.
    static void ScheduleSound(double time, const Sound& sound);
    static void PlaySoundDelayed(const Sound& sound, double delay);
    static void PlaySoundImmediate(const Sound& sound);

    /// Answers when the first cycle begins: as much later as the sounds need, but one cycle at most.
    double StartRhythm();
    /// Ends the run when the position next reaches this.
    void StopRhythm(double finalValue);
    /// Once a frame. Each event fires at most once, however long the frame was.
    void UpdateRhythm();

private:
    struct RhythmEventContainer {
        double Value;
        RhythmEvent Event;
    };
    struct WarmUpEventContainer {
        double Sort;
        WarmUpEvent Event;
    };

    void StartClip(const Sound& sound, double time, double now) const;
    bool IsAfterTheEnd(double time) const;

    State currentState = State::Stopped;
    double timePerCycle = 1;
    double fullValue = 0;  ///< cycles since `startTime`
    SchedulingType schedulingType;
    double startTime = 0;
    std::vector<RhythmEventContainer> rhythmEvents;  ///< by position
    std::vector<WarmUpEventContainer> warmUpEvents;
    double warmUpTime = 0;
    double finalFullValue = 0;
    bool hasBegun = false;  ///< an update has reached the first cycle
};

}  // namespace game
