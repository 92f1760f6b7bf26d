#include "engine/audio/AudioDevice.h"

#include <SDL.h>

#include "engine/audio/Mixer.h"
#include "engine/audio/SampleSource.h"
#include "engine/audio/SoundLibrary.h"
#include "engine/log/Logger.h"

namespace engine {
namespace {

const Logger audioDeviceLog("Audio");

/// 11 ms: less than a frame between a press and its sound.
constexpr int BUFFER_FRAMES = 512;

void OnSamplesNeeded(void*, Uint8* bytes, int size) {
    Mixer::Render({reinterpret_cast<float*>(bytes), size / sizeof(float)});
}

}  // namespace

AudioDevice::AudioDevice() {
    const SDL_AudioSpec format{.freq = SAMPLE_RATE,
                               .format = AUDIO_F32SYS,
                               .channels = 2,
                               .samples = BUFFER_FRAMES,
                               .callback = OnSamplesNeeded};
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
    if (!IsOpen()) {
        audioDeviceLog.Warn("Playing without sound: {0}", SDL_GetError());
        return;
    }
    DecodeEffectsAhead();
    Mixer::StartRendering();
    SDL_PauseAudioDevice(device, 0);
}

AudioDevice::~AudioDevice() {
    if (IsOpen()) SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioDevice::DecodeEffectsAhead() {
    std::vector<AudioClip> clips;
    for (const auto& [name, group] : SoundLibrary::Instance().Groups)
        for (const auto& variation : group.Variations) clips.push_back(variation.Clip);

    decoding = std::jthread([clips = std::move(clips)](std::stop_token stopping) {
        for (const AudioClip& clip : clips) {
            if (stopping.stop_requested()) return;
            try {
                if (!clip.IsStreamed()) clip.Samples();
            } catch (const std::exception& exception) {
                audioDeviceLog.Warn("{0}", exception.what());
            }
        }
    });
}

}  // namespace engine
