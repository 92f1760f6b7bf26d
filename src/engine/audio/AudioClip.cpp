#include "engine/audio/AudioClip.h"

#include <fmt/format.h>
#include <strings.h>

#include <mutex>
#include <nlohmann/json.hpp>

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/formats/VorbisDecoder.h"
#include "engine/formats/WaveFile.h"

namespace engine {
namespace {

constexpr double LONGEST_UNSTREAMED_SECONDS = 10;
constexpr std::int64_t LONGEST_CLIP_SECONDS = 3600;
constexpr long LOWEST_RATE = 1000, HIGHEST_RATE = 192'000;
/// Of one in a bundle. A player's own music may take more.
constexpr std::size_t MOST_WAVE_MEGABYTES = 100;

}  // namespace

struct AudioClip::Data {
    std::filesystem::path Path;
    std::string Resource;
    std::shared_ptr<const std::string> Bytes;  ///< of a file that lies on no disk
    int Rate = 0;                              ///< 0 until the file has been opened
    int Channels = 0;
    std::size_t Frames = 0;
    std::vector<std::int16_t> Samples;
    std::mutex Mutex;

    bool IsWave() const { return strcasecmp(Path.extension().c_str(), ".wav") == 0; }

    std::shared_ptr<const std::string> ReadBytes() const {
        if (Bytes) return Bytes;
        std::optional<std::string> read = ReadFile(Path);
        if (!read) throw ContentError(Path, "cannot be read");
        return std::make_shared<std::string>(std::move(*read));
    }

    std::unique_ptr<VorbisDecoder> OpenVorbis() const {
        const auto file = ReadBytes();
        return At(Path, [&] { return std::make_unique<VorbisDecoder>(file); });
    }

    void SetFormat(long rate, int channels, std::int64_t frames) {
        if (rate < LOWEST_RATE || rate > HIGHEST_RATE) throw ContentError(Path, "its sample rate is out of range");
        if (frames <= 0) throw ContentError(Path, "holds no sound");
        if (frames / rate > LONGEST_CLIP_SECONDS) throw ContentError(Path, "is longer than an hour");
        Rate = static_cast<int>(rate);
        Channels = channels;
        Frames = frames;
    }

    void ReadVorbisHead() {
        const auto decoder = OpenVorbis();
        SetFormat(decoder->Rate(), decoder->Channels(), decoder->Frames());
    }

    void DecodeVorbis() {
        const auto decoder = OpenVorbis();
        Samples.resize(Frames * Channels);
        decoder->Decode(Samples);
    }

    /// What it takes to decode the file.
    std::size_t ReckonWave(std::string_view file) const {
        const std::size_t size = WaveFile::SizeInMemory(file);
        if (Bytes && size > MOST_WAVE_MEGABYTES << 20)
            throw ContentError(Path, fmt::format("it unfolds to more than {} MB", MOST_WAVE_MEGABYTES));
        return size;
    }

    void ReadWave() {
        const auto file = ReadBytes();
        ReckonWave(*file);
        WaveFile wave = At(Path, [&] { return WaveFile::Decode(*file); });
        SetFormat(wave.Rate, wave.Channels, wave.Samples.size() / wave.Channels);
        Samples = std::move(wave.Samples);
    }
};

bool AudioClip::IsSound(const std::filesystem::path& file) {
    return file.extension() == ".ogg" || file.extension() == ".wav";
}

AudioClip AudioClip::Load(const std::string& resource) {
    const Bundle& bundle = Bundle::Current().HolderOf(resource);
    if (!bundle.Has(resource)) throw ContentError(resource, "no such sound file");
    AudioClip clip = FromFile(bundle.Parent() ? resource : Resources::Find(resource)->string());
    if (bundle.Parent()) clip.data->Bytes = bundle.Share(resource);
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

bool AudioClip::IsOpened() const {
    const std::scoped_lock lock(Present().Mutex);
    return data->Rate != 0;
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

std::size_t AudioClip::BytesOfSamples() const {
    if (Present().IsWave()) return data->ReckonWave(*data->ReadBytes());
    return IsStreamed() ? 0 : Opened().Frames * Opened().Channels * sizeof(std::int16_t);
}

std::span<const std::int16_t> AudioClip::Samples() const {
    Opened();
    const std::scoped_lock lock(data->Mutex);
    if (data->Samples.empty()) data->DecodeVorbis();
    return data->Samples;
}

std::unique_ptr<VorbisDecoder> AudioClip::OpenStream() const {
    return Opened().OpenVorbis();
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
    clip = json.is_null() ? AudioClip() : AudioClip::Load(FromJson<std::string>(json));
}

void JsonForm<AudioClip>::Write(const AudioClip& clip, Json& json) {
    json = clip ? Json(clip.Resource()) : Json();
}

}  // namespace engine
