#include "modules/parts/ToneGenerator.h"

#include <atomic>
#include <numbers>

#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"

namespace game {

ENGINE_REGISTER(ToneGenerator);

/// The audio thread's half. It never jumps: a new frequency goes on from the same phase, and silence is a short fade.
class ToneGenerator::Oscillator : public engine::SampleSource {
public:
    std::atomic<float> Frequency = QUIET;
    /// Set, it dips to silence and rises again, so that one note played twice is heard twice.
    std::atomic<bool> BeginsAnew = false;

    void Fill(std::span<float> samples) override {
        const float hertz = Frequency;
        if (hertz != QUIET) increment = hertz * FULL_TURN / engine::SAMPLE_RATE;
        if (BeginsAnew.exchange(false)) isDipping = true;
        for (std::size_t i = 0; i < samples.size(); i += 2) {
            if (envelope == 0) isDipping = false;
            const float level = hertz == QUIET || isDipping ? 0 : 1;
            envelope = engine::MoveTowards(envelope, level, 1 / (FADE_SECONDS * engine::SAMPLE_RATE));
            phase = envelope > 0 ? std::fmod(phase + increment, FULL_TURN) : 0;
            samples[i] = samples[i + 1] =
                GAIN * engine::SmoothStep(0, 1, envelope) * std::sin(static_cast<float>(phase));
        }
    }

private:
    static constexpr double FULL_TURN = 2 * std::numbers::pi;
    static constexpr float GAIN = 0.2f;
    static constexpr float FADE_SECONDS = 0.008f;

    double increment = 0;
    double phase = 0;
    float envelope = 0;
    bool isDipping = false;
};

void ToneGenerator::PlayTune(std::vector<float> tune) {
    currentTune = std::move(tune);
    isPlaying = true;
    currentTime = 0;
    if (oscillator) oscillator->BeginsAnew = true;
    FollowTune();
}

void ToneGenerator::StopTune() {
    SetFrequency(QUIET);
    isPlaying = false;
}

void ToneGenerator::PlayFrequency(float hertz) {
    Source().SetEnabled(true);
    SetFrequency(hertz);
}

void ToneGenerator::OnStep() {
    // While the game stands still, a tone would never end.
    Source().Volume = engine::Time::Scale > 0 ? LevelNow() : 0;
    currentTime += engine::Time::Delta();
    FollowTune();
}

void ToneGenerator::FollowTune() {
    currentNote = static_cast<int>(currentTime / noteTime);
    if (!currentTune) return;
    if (!isPlaying || currentNote >= std::ssize(*currentTune)) return StopTune();

    const bool isInGap = noteTime * (currentNote + 1) - currentTime < cutoffTime;
    SetFrequency(isInGap ? QUIET : (*currentTune)[currentNote]);
}

engine::AudioSource& ToneGenerator::Source() {
    if (!source) source = &Owner().GetOrAddComponent<engine::AudioSource>();
    return *source;
}

float ToneGenerator::LevelNow() const {
    return Level * volume * engine::Audio::MasterVolume;
}

void ToneGenerator::SetFrequency(float hertz) {
    frequency = hertz;
    if (hertz != QUIET && !Source().IsPlaying()) {
        // The last oscillator may still be fading out.
        oscillator = std::make_shared<Oscillator>();
        source->Volume = LevelNow();
        source->PlayStream(oscillator);
    }
    if (oscillator) oscillator->Frequency = hertz;
}

}  // namespace game
