#include "engine/audio/AudioDevice.h"

#include <SDL.h>

#include <condition_variable>
#include <mutex>

#include "engine/audio/Mixer.h"
#include "engine/audio/SampleSource.h"
#include "engine/audio/SoundLibrary.h"
#include "engine/log/Logger.h"

namespace engine {
namespace {

const Logger audioDeviceLog("Audio");

/// 11 ms: less than a frame between a press and its sound.
constexpr int BUFFER_FRAMES = 512;
/// Between two looks at whether the card is still there.
constexpr std::chrono::seconds LOOK_AGAIN_AFTER(1);

void OnSamplesNeeded(void*, Uint8* bytes, int size) {
    Mixer::Render({reinterpret_cast<float*>(bytes), size / sizeof(float)});
}

SDL_AudioDeviceID Open() {
    const SDL_AudioSpec format{.freq = SAMPLE_RATE,
                               .format = AUDIO_F32SYS,
                               .channels = 2,
                               .samples = BUFFER_FRAMES,
                               .callback = OnSamplesNeeded};
    return SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
}

}  // namespace

AudioDevice::AudioDevice() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = Open();
    if (!device) {
        audioDeviceLog.Warn("Playing without sound: {0}", SDL_GetError());
        return;
    }
    DecodeEffectsAhead();
    Mixer::StartRendering();
    SDL_PauseAudioDevice(device, 0);
    watching = std::jthread([this](std::stop_token stopping) { ReplaceWhenLost(stopping); });
}

AudioDevice::~AudioDevice() {
    watching = {};
    if (device) SDL_CloseAudioDevice(device);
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

void AudioDevice::ReplaceWhenLost(std::stop_token stopping) {
    std::mutex mutex;
    std::unique_lock lock(mutex);
    std::condition_variable_any pause;
    while (!pause.wait_for(lock, stopping, LOOK_AGAIN_AFTER, [&] { return stopping.stop_requested(); })) {
        if (SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) continue;
        // Until there is another, the lost one goes on asking for samples, which keeps the mixer's clock running.
        const SDL_AudioDeviceID found = Open();
        if (!found) continue;
        SDL_CloseAudioDevice(std::exchange(device, found));
        SDL_PauseAudioDevice(device, 0);
    }
}

}  // namespace engine
