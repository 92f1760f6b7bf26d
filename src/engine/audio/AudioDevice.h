#pragma once

#include <cstdint>
#include <thread>

namespace engine {

/// The sound card, which plays the mixer for as long as this object lives, also when the sound server restarts. On a
/// machine without one that is a line in the log, and the game runs silent.
class AudioDevice {
public:
    AudioDevice();
    ~AudioDevice();

private:
    void DecodeEffectsAhead();
    void Play();
    /// In the background, since a sound server that is just starting keeps its callers waiting.
    void ReplaceWhenLost(std::stop_token stopping);
    /// Again and again until it has a card, since SDL's drivers look for a sound server only when they start.
    void StartDriverAnew(std::stop_token stopping);

    std::uint32_t device = 0;
    bool wereCardsListed = false;
    std::jthread decoding, watching;
};

}  // namespace engine
