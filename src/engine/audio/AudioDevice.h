#pragma once

#include <cstdint>
#include <thread>

namespace engine {

/// The sound card, which plays the mixer for as long as this object lives. On a machine without one that is a line in
/// the log, and the game runs silent.
class AudioDevice {
public:
    AudioDevice();
    ~AudioDevice();

    bool IsOpen() const { return device != 0; }

private:
    void DecodeEffectsAhead();

    std::uint32_t device = 0;
    std::jthread decoding;
};

}  // namespace engine
