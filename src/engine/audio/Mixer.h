#pragma once

#include <memory>
#include <span>

namespace engine {

class Channel;

/// Sums the channels and keeps the audio clock. Until somebody asks for samples, nothing is decoded or mixed and the
/// clock is the engine's real one; from then on it counts the frames that were rendered.
class Mixer {
public:
    /// Announces that `Render` will be called from now on, by a device or a test.
    static void StartRendering();
    static bool IsRendering();
    /// The next frames, left and right in turn. The one call that belongs to the audio thread.
    static void Render(std::span<float> samples);

    /// Seconds: the time of the next frame to be rendered.
    static double Clock();
    /// Starts the channel at exactly that time; if it has passed, at once.
    static void Add(std::shared_ptr<Channel> channel, double start = 0);
    /// Lets go of the channels that are over, so that the audio thread never frees one.
    static void Sweep();
};

}  // namespace engine
