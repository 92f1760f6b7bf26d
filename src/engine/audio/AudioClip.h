#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>

#include "engine/data/TypeOf.h"

namespace engine {

class VorbisDecoder;

/// A recorded sound of one or two channels, from an Ogg Vorbis or WAV file. It is a handle that is cheap to copy and
/// may be empty. The file is not opened before somebody asks about it, and what is wrong with it is thrown then.
/// In content it stands as its resource name: "sounds/effects/snip-1.ogg".
class AudioClip {
public:
    /// By the ending of its name: .ogg or .wav.
    static bool IsSound(const std::filesystem::path& file);
    /// Throws when there is no such resource.
    static AudioClip Load(const std::string& resource);
    static AudioClip FromFile(const std::filesystem::path& path);

    explicit operator bool() const { return data != nullptr; }
    bool operator==(const AudioClip&) const = default;

    const std::filesystem::path& Path() const;
    /// Empty for a clip from a file elsewhere.
    const std::string& Resource() const;
    /// The file's name without folder and ending.
    std::string Name() const { return Path().stem(); }
    /// Whether anybody has asked about it yet.
    bool IsOpened() const;
    /// In seconds.
    double Length() const;
    int Rate() const;
    int Channels() const;

    /// A long Ogg file is decoded piece by piece while it plays, any other once and whole.
    bool IsStreamed() const;
    /// What decoding it whole takes; 0 if that never happens.
    std::size_t BytesOfSamples() const;
    /// The whole sound, interleaved; decoded by the first call, on any thread.
    std::span<const std::int16_t> Samples() const;
    /// A decoder for a streamed clip. It holds the whole file, since the audio thread must not wait for a disk.
    std::unique_ptr<VorbisDecoder> OpenStream() const;

private:
    struct Data;

    Data& Present() const;
    const Data& Opened() const;

    std::shared_ptr<Data> data;
};

ENGINE_JSON_FORM(AudioClip);

}  // namespace engine
