#pragma once

#include <atomic>
#include <limits>
#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/audio/SampleSource.h"
#include "engine/math/Math.h"

namespace engine {

class ClipReader;

/// One sound in the mixer. When it starts and ends is a plan in seconds of the audio clock, which the main thread
/// makes and reads; the audio thread, if there is one, only carries it out. So it lives alike with and without.
class Channel {
public:
    /// Short enough to pass for a cut, long enough not to click.
    static constexpr float QUICK_FADE_SECONDS = 0.01f;
    static constexpr double NEVER = std::numeric_limits<double>::infinity();

    /// Seconds; set before the mixer gets the channel.
    float FadeIn = 0;

    Channel(const AudioClip& clip, float pitch, bool loops);
    explicit Channel(std::shared_ptr<SampleSource> source);

    double Start() const { return start; }
    /// Seconds of one pass through its clip.
    double Length() const { return length; }
    /// Neither stopped nor at its end. One that waits for its start is playing.
    bool IsPlaying() const;
    /// Its fade is over as well.
    bool IsOver() const;
    bool IsLooping() const { return isLooping; }

    /// Left and right. A change is smoothed.
    void SetGain(Vec2 gain) { wantedGain = gain; }
    void SetLooping(bool loops);
    /// Begins to fade out then. `NEVER` takes back a stop that is still to come.
    void StopAt(double time, float fadeSeconds = QUICK_FADE_SECONDS);
    void Stop();

private:
    friend class Mixer;

    /// Audio thread: adds its share to frames of which the first has this number on the clock.
    void AddTo(std::span<float> sum, std::int64_t firstFrame, std::span<float> scratch);

    std::shared_ptr<SampleSource> source;  ///< none when nothing is rendered
    ClipReader* reader = nullptr;          ///< the source, if it is one
    double length = NEVER;
    bool isLooping = false;
    double start = 0;
    double passes = 1;  ///< through the clip, if it does not loop
    std::atomic<double> stop = NEVER;
    std::atomic<float> fadeOut = 0;
    std::atomic<Vec2> wantedGain = Vec2(1);
    Vec2 gain{0};  ///< the audio thread's
};

}  // namespace engine
