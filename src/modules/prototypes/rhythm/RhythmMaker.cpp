#include "modules/prototypes/rhythm/RhythmMaker.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"

namespace game {
namespace {

const engine::Logger rhythmMakerLog("RhythmMaker");

/// Seconds. A beat exactly at the end of a run belongs to it, however its time was rounded.
constexpr double BEAT_ROUNDING = 1e-6;

}  // namespace

RhythmMaker::RhythmMaker(double timePerCycle, SchedulingType type) : schedulingType(type) {
    SetTimePerCycle(timePerCycle);
}

void RhythmMaker::SetTimePerCycle(double seconds) {
    if (!(seconds > 0)) throw std::invalid_argument(fmt::format("TimePerCycle must be above 0, not {}.", seconds));
    timePerCycle = seconds;
}

double RhythmMaker::Value() const {
    return fullValue - std::floor(fullValue);
}

void RhythmMaker::RegisterSound(double value, const Sound& sound) {
    const double notice = sound.LeadInTime + (schedulingType == SchedulingType::None ? 0 : sound.SchedulingPrepTime);
    warmUpTime = std::max(warmUpTime, notice - ValueToTime(value));

    const double trigger = value - TimeToValue(notice);
    const double cyclesAhead = std::max(0.0, std::ceil(-trigger));
    const double beatOffset = ValueToTime(cyclesAhead + value);
    AddRhythmEvent(trigger + cyclesAhead, [this, sound, beatOffset](double, double, double cycleStart, double now) {
        const double beat = cycleStart + beatOffset;
        if (!IsAfterTheEnd(beat)) StartClip(sound, beat - sound.LeadInTime, now);
    });
    if (cyclesAhead == 0) return;
    AddWarmUpEvent(value, [this, sound, value](double start, double now) {
        StartClip(sound, start + ValueToTime(value) - sound.LeadInTime, now);
    });
}

bool RhythmMaker::IsAfterTheEnd(double time) const {
    if (currentState != State::Stopping) return currentState == State::Stopped;
    return time > startTime + ValueToTime(finalFullValue) + BEAT_ROUNDING;
}

void RhythmMaker::StartClip(const Sound& sound, double time, double now) const {
    switch (schedulingType) {
        case SchedulingType::EngineScheduled: return ScheduleSound(time, sound);
        case SchedulingType::Delayed: return PlaySoundDelayed(sound, time - now);
        case SchedulingType::None: return PlaySoundImmediate(sound);
    }
}

void RhythmMaker::ScheduleSound(double time, const Sound& sound) {
    if (sound.Source) sound.Source->PlayScheduled(time);
}

void RhythmMaker::PlaySoundDelayed(const Sound& sound, double delay) {
    if (sound.Source) sound.Source->PlayDelayed(delay);
}

void RhythmMaker::PlaySoundImmediate(const Sound& sound) {
    if (sound.Source) sound.Source->Play();
}

void RhythmMaker::AddRhythmEvent(double value, RhythmEvent event) {
    if (!(value >= 0 && value < 1)) {
        rhythmMakerLog.Error("value must be between 0 (inclusive) and 1 (exclusive)! Value: {0}", value);
        return;
    }
    const auto place = std::ranges::upper_bound(rhythmEvents, value, {}, &RhythmEventContainer::Value);
    rhythmEvents.insert(place, {value, std::move(event)});
}

void RhythmMaker::AddWarmUpEvent(double sort, WarmUpEvent event) {
    const auto place = std::ranges::upper_bound(warmUpEvents, sort, {}, &WarmUpEventContainer::Sort);
    warmUpEvents.insert(place, {sort, std::move(event)});
}

double RhythmMaker::StartRhythm() {
    currentState = State::Normal;
    fullValue = 0;
    hasBegun = false;
    warmUpTime = std::min(warmUpTime, timePerCycle);
    const double now = engine::Audio::Clock();
    startTime = now + warmUpTime;
    for (const WarmUpEventContainer& warmUp : warmUpEvents) warmUp.Event(startTime, now);
    return startTime;
}

void RhythmMaker::StopRhythm(double finalValue) {
    currentState = State::Stopping;
    finalFullValue = std::floor(fullValue) + finalValue;
    if (finalFullValue <= fullValue) ++finalFullValue;
}

void RhythmMaker::UpdateRhythm() {
    const double now = engine::Audio::Clock();
    if (now < startTime || currentState == State::Stopped) return;
    const double previous = std::exchange(fullValue, TimeToValue(now - startTime));
    const bool isFirstUpdate = !std::exchange(hasBegun, true);
    if (currentState == State::Stopping && fullValue > finalFullValue) currentState = State::Stopped;

    const double cycle = std::floor(fullValue);
    for (const auto& [value, event] : rhythmEvents) {
        double due = std::floor(previous) + value;
        if (due <= previous && !isFirstUpdate) due = std::floor(previous) + 1 + value;
        if (due > fullValue || (currentState == State::Stopped && due > finalFullValue)) continue;
        const double passedIn = cycle + value <= fullValue ? cycle : cycle - 1;
        event(value, Value(), startTime + ValueToTime(passedIn), now);
    }
}

}  // namespace game
