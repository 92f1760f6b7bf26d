#pragma once

#include <cstdint>

namespace engine {

/// The two clocks. Both stand still within a frame; game time is real time multiplied by `Scale`, less what a hitch
/// takes too long. Without a display both are stepped by a fixed amount, however long a frame takes.
class Time {
public:
    static inline float Scale = 1;
    /// Game seconds between two physics steps.
    static inline float PhysicsStep = 0.02f;

    /// Game seconds since the start.
    static double Now() { return now; }
    /// Game seconds that this frame covers.
    static float Delta() { return delta; }
    static double RealNow() { return realNow; }
    static float RealDelta() { return realDelta; }
    static std::int64_t FrameCount() { return frameCount; }

private:
    friend class Application;

    static inline double now = 0;
    static inline double realNow = 0;
    static inline float delta = 0;
    static inline float realDelta = 0;
    static inline std::int64_t frameCount = 0;
};

}  // namespace engine
