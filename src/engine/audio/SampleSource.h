#pragma once

#include <span>

namespace engine {

/// Frames a second of everything that is mixed.
inline constexpr int SAMPLE_RATE = 48000;

/// Makes sound on the audio thread. The mixer shares its ownership, so it may outlive whoever started it: it holds
/// all that it needs itself, and takes its orders through atomic fields.
class SampleSource {
public:
    virtual ~SampleSource() = default;

    /// Writes the next frames, left and right in turn. Must not wait, allocate or throw.
    virtual void Fill(std::span<float> samples) = 0;
};

}  // namespace engine
