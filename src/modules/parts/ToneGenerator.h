#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace engine {
class AudioSource;
}

namespace game {

/// Plays a sine tone through its object's audio source, which it adds where there is none: either a tune, one note to
/// a slot of time with a silent gap after each, or one frequency until it is told otherwise.
class ToneGenerator : public engine::Component {
public:
    static constexpr float QUIET = 0;

    float noteTime = 0.7f;    ///< seconds of one note's slot
    float cutoffTime = 0.2f;  ///< the silent end of each slot
    float Level = 1;          ///< how loud the thing itself is, whatever volume it is played at

    /// Frequencies in Hz. A tune stays stored after its end, and from then on silences `PlayFrequency` in every frame.
    void PlayTune(std::vector<float> tune);
    void StopTune();
    /// Also switches the audio source on.
    void PlayFrequency(float hertz);
    void SetVolume(float level) { volume = level; }

    int GetTuneIndex() const { return currentNote; }
    bool IsPlaying() const { return isPlaying; }
    float Frequency() const { return frequency; }

private:
    class Oscillator;

    void OnStep() override;
    void FollowTune();

    engine::AudioSource& Source();
    float LevelNow() const;
    void SetFrequency(float hertz);

    engine::Ptr<engine::AudioSource> source;
    std::shared_ptr<Oscillator> oscillator;
    float frequency = QUIET;
    float volume = 1;
    float currentTime = 0;
    std::optional<std::vector<float>> currentTune;
    int currentNote = 0;
    bool isPlaying = false;

    BOOST_DESCRIBE_CLASS(ToneGenerator, (engine::Component), (noteTime, cutoffTime, Level), (), ())
};

}  // namespace game
