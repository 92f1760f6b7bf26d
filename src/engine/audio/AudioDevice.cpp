#include "engine/audio/AudioDevice.h"

#include <SDL.h>

#include <chrono>
#include <condition_variable>
#include <future>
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
/// After so many looks without a new sample, the card is lost, which not all of SDL's drivers notice. Some cards take
/// two seconds of sound at once.
constexpr int LONGEST_STANDSTILL = 4;
/// Some sound servers are started by the first program that asks for them.
constexpr std::chrono::seconds LONGEST_OPENING(5);
constexpr std::chrono::seconds LONGEST_CLOSING(1);

void OnSamplesNeeded(void*, Uint8* bytes, int size) {
    Mixer::Render({reinterpret_cast<float*>(bytes), size / sizeof(float)});
}

SDL_AudioDeviceID OpenCard() {
    const SDL_AudioSpec format{.freq = SAMPLE_RATE,
                               .format = AUDIO_F32SYS,
                               .channels = 2,
                               .samples = BUFFER_FRAMES,
                               .callback = OnSamplesNeeded};
    return SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
}

/// SDL 2 on top of SDL 3 tells of a loss only in its list of cards. Some cards that play are never listed.
bool AreCardsListed() {
    return SDL_GetNumAudioDevices(/*iscapture=*/false) > 0;
}

bool hasLeftThreadBehind = false;

/// A sound server that hangs keeps its callers waiting for ever. So each call has a thread, which is then left behind.
bool EndsInTime(std::function<void()> call, std::chrono::seconds longest) {
    std::packaged_task<void()> task([call = std::move(call)] {
        call();
        SDL_TLSCleanup();
    });
    const std::future<void> end = task.get_future();
    std::thread(std::move(task)).detach();
    if (end.wait_for(longest) == std::future_status::ready) return true;
    audioDeviceLog.Warn("The sound server does not answer");
    hasLeftThreadBehind = true;
    return false;
}

}  // namespace

void AudioDevice::Open() {
    const auto opened = std::make_shared<AudioDevice>();
    if (!EndsInTime([opened] { opened->FindCard(); }, LONGEST_OPENING) || !opened->device) return;
    current = opened;
    current->DecodeEffectsAhead();
    Mixer::StartRendering();
    if (!EndsInTime([opened] { opened->Play(); }, LONGEST_OPENING)) return;
    current->watching = std::jthread(std::bind_front(&AudioDevice::ReplaceWhenLost, current.get()));
}

bool AudioDevice::Close() {
    if (current) EndsInTime([] { current.reset(); }, LONGEST_CLOSING);
    return !hasLeftThreadBehind;
}

AudioDevice::~AudioDevice() {
    watching = {};
    if (!device) return;
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioDevice::FindCard() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = OpenCard();
    if (!device) audioDeviceLog.Warn("Playing without sound: {0}", SDL_GetError());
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

void AudioDevice::Play() {
    wereCardsListed = AreCardsListed();
    SDL_PauseAudioDevice(device, 0);
}

void AudioDevice::ReplaceWhenLost(std::stop_token stopping) {
    std::mutex mutex;
    std::unique_lock lock(mutex);
    std::condition_variable_any pause;
    double clock = 0;
    int standstill = 0;
    while (!pause.wait_for(lock, stopping, LOOK_AGAIN_AFTER, [&] { return stopping.stop_requested(); })) {
        const double before = std::exchange(clock, Mixer::Clock());
        standstill = clock == before ? standstill + 1 : 0;
        const bool isLost = SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED || standstill >= LONGEST_STANDSTILL ||
                            (wereCardsListed && !AreCardsListed());
        if (!isLost) continue;
        StartDriverAnew(stopping);
        standstill = 0;
    }
}

void AudioDevice::StartDriverAnew(std::stop_token stopping) {
    const std::string driver = SDL_GetCurrentAudioDriver();  // another one could take the card away from the server
    SDL_CloseAudioDevice(std::exchange(device, 0));
    SDL_AudioQuit();
    std::array<float, 2 * BUFFER_FRAMES> unheard;
    auto next = std::chrono::steady_clock::now();
    for (int buffers = 0; !stopping.stop_requested(); ++buffers) {
        const bool isTimeToTry = buffers % (SAMPLE_RATE / BUFFER_FRAMES) == 0;
        if (isTimeToTry && SDL_AudioInit(driver.c_str()) == 0) device = OpenCard();
        if (device) return Play();
        Mixer::Render(unheard);  // which keeps its clock running
        std::this_thread::sleep_until(next += std::chrono::microseconds(1'000'000LL * BUFFER_FRAMES / SAMPLE_RATE));
    }
}

}  // namespace engine
