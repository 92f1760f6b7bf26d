#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/Channel.h"
#include "engine/audio/Mixer.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(AudioSource);

void AudioSource::PlayDelayed(double seconds) {
    PlayScheduled(Mixer::Clock() + seconds);
}

void AudioSource::PlayScheduled(double time) {
    if (Clip) Start(std::make_shared<Channel>(Clip, 1, Loops), time);
}

void AudioSource::PlayStream(std::shared_ptr<SampleSource> samples) {
    Start(std::make_shared<Channel>(std::move(samples)), 0);
}

void AudioSource::Stop() {
    if (channel) channel->Stop();
    channel.reset();
}

bool AudioSource::IsPlaying() const {
    return channel && channel->IsPlaying();
}

void AudioSource::OnLateStep() {
    if (channel && Mixer::IsRendering()) SetGain();
}

void AudioSource::OnDisabled() {
    Stop();
}

void AudioSource::Start(std::shared_ptr<Channel> next, double time) {
    Stop();
    if (!IsActiveAndEnabled()) return;
    channel = std::move(next);
    SetGain();
    Mixer::Add(channel, time);
}

void AudioSource::SetGain() const {
    channel->SetGain(Volume * (IsFlat ? Vec2(1) : AudioListener::GainAt(Owner().Position())));
}

}  // namespace engine
