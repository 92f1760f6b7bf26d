#include "engine/audio/Channel.h"

#include "engine/audio/ClipReader.h"
#include "engine/audio/Mixer.h"

namespace engine {

Channel::Channel(const AudioClip& clip, float pitch, bool loops) : length(clip.Length() / pitch), isLooping(loops) {
    if (!Mixer::IsRendering()) return;
    const auto made = std::make_shared<ClipReader>(clip, pitch, loops);
    reader = made.get();
    source = made;
}

Channel::Channel(std::shared_ptr<SampleSource> source) : source(std::move(source)) {}

bool Channel::IsPlaying() const {
    return Mixer::Clock() < stop && !IsOver();
}

bool Channel::IsOver() const {
    const double now = Mixer::Clock();
    return stop <= start || now >= stop + fadeOut || (!isLooping && now >= start + passes * length);
}

void Channel::SetLooping(bool loops) {
    if (!IsPlaying()) return;
    isLooping = loops;
    passes = std::max(1.0, std::ceil((Mixer::Clock() - start) / length));
    if (reader) reader->Loops = loops;
}

void Channel::StopAt(double time, float fadeSeconds) {
    if (!IsPlaying()) return;
    fadeOut = fadeSeconds;
    stop = time;
}

void Channel::Stop() {
    StopAt(Mixer::Clock());
}

void Channel::AddTo(std::span<float> sum, std::int64_t firstFrame, std::span<float> scratch) {
    const std::int64_t startFrame = std::llround(start * SAMPLE_RATE);
    const std::int64_t skipped = std::max<std::int64_t>(startFrame - firstFrame, 0);
    const std::int64_t frames = std::ssize(sum) / 2 - skipped;
    const double stopTime = stop;
    if (!source || frames <= 0 || stopTime <= start) return;
    source->Fill(scratch.first(2 * frames));

    const Vec2 wanted = wantedGain;
    if (startFrame >= firstFrame) gain = wanted;
    const Vec2 slope = (wanted - gain) / static_cast<float>(frames);
    const double stopFrame = std::round(stopTime * SAMPLE_RATE);
    const double risePerFrame = 1 / std::max(1.0f, FadeIn * SAMPLE_RATE);
    const double fallPerFrame = 1 / std::max(1.0f, fadeOut * SAMPLE_RATE);
    for (std::int64_t i = 0; i < frames; ++i) {
        const std::int64_t next = firstFrame + skipped + i + 1;
        const double fade = std::min((next - startFrame) * risePerFrame, 1 - (next - stopFrame) * fallPerFrame);
        const Vec2 level = (gain + slope * static_cast<float>(i)) * Clamp01(static_cast<float>(fade));
        sum[2 * (skipped + i)] += scratch[2 * i] * level.x;
        sum[2 * (skipped + i) + 1] += scratch[2 * i + 1] * level.y;
    }
    gain = wanted;
}

}  // namespace engine
