#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

/// A decoded WAV file. Of more than two channels, it has a mix.
struct WaveFile {
    int Rate = 0;
    int Channels = 0;
    std::vector<std::int16_t> Samples;  ///< interleaved

    /// What the samples of a file take while they are decoded. Only its head is read.
    static std::size_t SizeInMemory(std::string_view bytes);
    /// Throws a `ContentError` for other bytes.
    static WaveFile Decode(std::string_view bytes);
};

}  // namespace engine
