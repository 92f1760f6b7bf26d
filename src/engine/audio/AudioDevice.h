#pragma once

#include <cstdint>
#include <memory>
#include <thread>

namespace engine {

/// The sound card, which plays the mixer until it is closed, also when the sound server restarts. On a machine without
/// one that is a line in the log, and the game runs silent.
class AudioDevice {
public:
    /// A sound server that does not answer within seconds is given up.
    static void Open();
    /// Answers false when a thread stays behind that still waits for the server. It may use anything of the mixer's.
    static bool Close();

    ~AudioDevice();

private:
    void FindCard();
    void DecodeEffectsAhead();
    void Play();
    /// In the background, since a sound server that is just starting keeps its callers waiting.
    void ReplaceWhenLost(std::stop_token stopping);
    /// Again and again until it has a card, since SDL's drivers look for a sound server only when they start.
    void StartDriverAnew(std::stop_token stopping);

    static inline std::shared_ptr<AudioDevice> current;

    std::uint32_t device = 0;
    bool wereCardsListed = false;
    std::jthread decoding, watching;
};

}  // namespace engine
