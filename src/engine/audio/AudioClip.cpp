#include "engine/audio/AudioClip.h"

#include <SDL_audio.h>

#include <mutex>
#include <nlohmann/json.hpp>

#include "engine/audio/Vorbis.h"
#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"

namespace engine {
namespace {

constexpr double LONGEST_UNSTREAMED_SECONDS = 10;

}  // namespace

struct AudioClip::Data {
    std::filesystem::path Path;
    std::string Resource;
    int Rate = 0;  ///< 0 until the file has been opened
    int Channels = 0;
    std::size_t Frames = 0;
    std::vector<std::int16_t> Samples;
    std::mutex Mutex;

    bool IsWave() const { return SDL_strcasecmp(Path.extension().c_str(), ".wav") == 0; }

    VorbisDecoder OpenVorbis() const {
        VorbisDecoder decoder(stb_vorbis_open_filename(Path.c_str(), nullptr, nullptr));
        if (!decoder) throw ContentError(Path, "not a readable Ogg Vorbis file");
        return decoder;
    }

    void SetFormat(int rate, int channels, std::size_t frames) {
        if (rate <= 0 || frames == 0) throw ContentError(Path, "holds no sound");
        Rate = rate;
        Channels = channels;
        Frames = frames;
    }

    void ReadVorbisHead() {
        const VorbisDecoder decoder = OpenVorbis();
        const stb_vorbis_info info = stb_vorbis_get_info(decoder.get());
        SetFormat(info.sample_rate, std::min(info.channels, 2), stb_vorbis_stream_length_in_samples(decoder.get()));
    }

    void DecodeVorbis() {
        const VorbisDecoder decoder = OpenVorbis();
        Samples.resize(Frames * Channels);
        stb_vorbis_get_samples_short_interleaved(decoder.get(), Channels, Samples.data(), Samples.size());
    }

    void ReadWave() {
        SDL_AudioSpec format;
        Uint8* bytes = nullptr;
        Uint32 size = 0;
        if (!SDL_LoadWAV(Path.c_str(), &format, &bytes, &size)) throw ContentError(Path, SDL_GetError());
        const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> ownedBytes(bytes, SDL_FreeWAV);

        const int channels = std::min<int>(format.channels, 2);
        const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> converter(
            SDL_NewAudioStream(format.format, format.channels, format.freq, AUDIO_S16SYS, channels, format.freq),
            SDL_FreeAudioStream);
        if (!converter || SDL_AudioStreamPut(converter.get(), bytes, size) < 0 ||
            SDL_AudioStreamFlush(converter.get()) < 0)
            throw ContentError(Path, SDL_GetError());
        const int convertedSize = SDL_AudioStreamAvailable(converter.get());
        Samples.resize(convertedSize / sizeof(std::int16_t));
        SDL_AudioStreamGet(converter.get(), Samples.data(), convertedSize);
        SetFormat(format.freq, channels, Samples.size() / channels);
    }
};

AudioClip AudioClip::Load(const std::string& resource) {
    const auto path = Resources::Find(resource);
    if (!path) throw ContentError(resource, "no such sound file");
    AudioClip clip = FromFile(*path);
    clip.data->Resource = resource;
    return clip;
}

AudioClip AudioClip::FromFile(const std::filesystem::path& path) {
    AudioClip clip;
    clip.data = std::make_shared<Data>();
    clip.data->Path = path;
    return clip;
}

const std::filesystem::path& AudioClip::Path() const {
    return Present().Path;
}

const std::string& AudioClip::Resource() const {
    return Present().Resource;
}

double AudioClip::Length() const {
    const Data& opened = Opened();
    return static_cast<double>(opened.Frames) / opened.Rate;
}

int AudioClip::Rate() const {
    return Opened().Rate;
}

int AudioClip::Channels() const {
    return Opened().Channels;
}

bool AudioClip::IsStreamed() const {
    return Length() > LONGEST_UNSTREAMED_SECONDS && !data->IsWave();
}

std::span<const std::int16_t> AudioClip::Samples() const {
    Opened();
    const std::scoped_lock lock(data->Mutex);
    if (data->Samples.empty()) data->DecodeVorbis();
    return data->Samples;
}

AudioClip::Data& AudioClip::Present() const {
    if (!data) throw std::logic_error("an empty audio clip was used");
    return *data;
}

const AudioClip::Data& AudioClip::Opened() const {
    const std::scoped_lock lock(Present().Mutex);
    if (data->Rate == 0) data->IsWave() ? data->ReadWave() : data->ReadVorbisHead();
    return *data;
}

void JsonForm<AudioClip>::Read(const Json& json, AudioClip& clip) {
    clip = json.is_null() ? AudioClip() : AudioClip::Load(json.get<std::string>());
}

void JsonForm<AudioClip>::Write(const AudioClip& clip, Json& json) {
    json = clip ? Json(clip.Resource()) : Json();
}

}  // namespace engine
