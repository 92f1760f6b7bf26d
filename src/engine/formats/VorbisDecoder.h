#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace engine {

/// Decodes an Ogg Vorbis file from memory. Of more than two channels, left and right are taken.
class VorbisDecoder {
public:
    /// Throws a `ContentError` for other bytes.
    explicit VorbisDecoder(std::shared_ptr<const std::string> bytes);
    ~VorbisDecoder();

    long Rate() const;
    int Channels() const;
    /// As the file claims.
    std::int64_t Frames() const;

    /// Decodes the next whole frames, interleaved, and answers the part of the room that they fill. That is less than
    /// all of it only at the end of the sound, or where the file is damaged.
    std::span<std::int16_t> Decode(std::span<std::int16_t> room);
    void Rewind();

private:
    struct Stream;

    std::unique_ptr<Stream> stream;
};

}  // namespace engine
