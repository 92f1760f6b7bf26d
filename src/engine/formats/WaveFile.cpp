#include "engine/formats/WaveFile.h"

#include <SDL_audio.h>

#include <algorithm>
#include <memory>
#include <span>

#include "engine/data/ContentError.h"

namespace engine {
namespace {

constexpr std::size_t FRAMES_PER_PIECE = 4096;

std::size_t LittleEndian(std::string_view bytes) {
    std::size_t number = 0;
    for (; !bytes.empty(); bytes.remove_suffix(1)) number = number << 8 | static_cast<unsigned char>(bytes.back());
    return number;
}

}  // namespace

std::size_t WaveFile::SizeInMemory(std::string_view bytes) {
    // The decoder, too, goes by the first chunk of each kind.
    std::string_view format, data;
    bytes.remove_prefix(std::min<std::size_t>(bytes.size(), 12));
    while (bytes.size() > 8 && data.empty()) {
        const std::string_view kind = bytes.substr(0, 4);
        const std::size_t length = LittleEndian(bytes.substr(4, 4));
        if (kind == "fmt " && format.empty()) format = bytes.substr(8, length);
        if (kind == "data") data = bytes.substr(8, length);
        bytes.remove_prefix(std::min(bytes.size(), 8 + length + length % 2));
    }
    if (format.size() < 16) return 0;  // no decoder takes it
    const std::size_t channels = LittleEndian(format.substr(2, 2));
    const std::size_t bytesPerFrame = std::max<std::size_t>(LittleEndian(format.substr(12, 2)), 1);
    const std::size_t bits = LittleEndian(format.substr(14, 2));
    // Compressed samples have four bits.
    const std::size_t samples = bits < 8 ? data.size() * 2 : data.size() / bytesPerFrame * channels;
    return samples * (bits > 16 ? sizeof(std::int32_t) : sizeof(std::int16_t));
}

WaveFile WaveFile::Decode(std::string_view bytes) {
    if (!bytes.starts_with("RIFF")) throw ContentError("this is no WAV file");
    SDL_AudioSpec format;
    Uint8* decoded = nullptr;
    Uint32 size = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), /*freesrc=*/1, &format,
                        &decoded, &size))
        throw ContentError(SDL_GetError());
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> owner(decoded, SDL_FreeWAV);

    WaveFile wave{format.freq, std::min<int>(format.channels, 2)};
    const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> converter(
        SDL_NewAudioStream(format.format, format.channels, format.freq, AUDIO_S16SYS, wave.Channels, format.freq),
        SDL_FreeAudioStream);
    const std::size_t bytesPerFrame = SDL_AUDIO_BITSIZE(format.format) / 8 * format.channels;
    wave.Samples.resize(size / bytesPerFrame * wave.Channels);

    // In pieces, since the converter takes several times the memory of what it is given.
    std::span<std::int16_t> room = wave.Samples;
    for (std::span<const Uint8> rest(decoded, size), piece; !rest.empty(); rest = rest.subspan(piece.size())) {
        piece = rest.first(std::min(rest.size(), FRAMES_PER_PIECE * bytesPerFrame));
        if (!converter || SDL_AudioStreamPut(converter.get(), piece.data(), static_cast<int>(piece.size())) < 0)
            throw ContentError(SDL_GetError());
        const int filled = SDL_AudioStreamGet(converter.get(), room.data(), static_cast<int>(room.size_bytes()));
        room = room.subspan(std::max(filled, 0) / sizeof(std::int16_t));
    }
    return wave;
}

}  // namespace engine
