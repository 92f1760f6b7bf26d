#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/audio/SampleSource.h"
#include "engine/scene/Component.h"

namespace engine {

class Channel;

/// Plays one clip, or a stream of generated samples, from its object's place: for sounds that need an exact start or
/// are computed. It belongs to no bus and knows no master volume. It falls silent when it is disabled.
class AudioSource : public Component {
public:
    AudioClip Clip;
    float Volume = 1;
    bool Loops = false;
    bool IsFlat = false;

    // Each of these replaces what is playing. Without the clip that it needs, or while disabled, it does nothing.
    void Play() { PlayScheduled(0); }
    void PlayDelayed(double seconds);
    /// At exactly this time of `Audio::Clock`.
    void PlayScheduled(double time);
    void PlayStream(std::shared_ptr<SampleSource> samples);

    void Stop();
    /// Also while it waits for its start.
    bool IsPlaying() const;

private:
    void OnLateStep() override;
    void OnDisabled() override;

    void Start(std::shared_ptr<Channel> next, double time);
    void SetGain() const;

    std::shared_ptr<Channel> channel;

    BOOST_DESCRIBE_CLASS(AudioSource, (Component), (Clip, Volume, Loops, IsFlat), (), ())
};

}  // namespace engine
