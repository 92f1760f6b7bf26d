#pragma once

#include <array>
#include <atomic>

#include "engine/audio/AudioClip.h"
#include "engine/audio/SampleSource.h"
#include "engine/formats/VorbisDecoder.h"
#include "engine/math/Math.h"

namespace engine {

/// Plays through a clip at the mixer's rate. A loop has no seam: the clip's first frame simply follows its last.
class ClipReader : public SampleSource {
public:
    std::atomic<bool> Loops;

    ClipReader(AudioClip clip, float pitch, bool loops);

    void Fill(std::span<float> samples) override;

private:
    Vec2 NextFrame();
    /// Makes `unread` the next piece of the clip, which is empty at its end.
    void Refill();

    AudioClip clip;
    int channels;
    double stride;  ///< frames of the clip for each frame of the mixer

    std::span<const std::int16_t> whole;  ///< empty for a streamed clip
    std::unique_ptr<VorbisDecoder> decoder;
    std::array<std::int16_t, 2048> piece;
    std::span<const std::int16_t> unread;

    std::array<Vec2, 4> window{};  ///< the play position lies between the middle two
    double position = 3;           ///< counted from the second of them; the first three frames are yet to be read
};

}  // namespace engine
