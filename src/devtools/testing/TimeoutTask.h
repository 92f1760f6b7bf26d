#pragma once

#include <source_location>
#include <string>

#include "engine/time/Task.h"

namespace game {

/// A watchdog for a wait: fails the running case unless it is disposed of, or goes out of scope, in time.
class TimeoutTask {
public:
    TimeoutTask(float time, bool useRealTime, std::source_location caller = std::source_location::current());
    TimeoutTask(const TimeoutTask&) = delete;
    TimeoutTask& operator=(const TimeoutTask&) = delete;
    ~TimeoutTask() { Dispose(); }

    void Dispose();

private:
    std::string callingMethod;
    engine::TaskHandle watchdog;
};

}  // namespace game
