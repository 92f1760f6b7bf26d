#include "engine/audio/Voice.h"

#include "engine/audio/PlayingVoice.h"

namespace engine {

bool Voice::IsPlaying() const {
    const auto playing = voice.lock();
    return playing && playing->Channel->IsPlaying();
}

void Voice::Stop() const {
    if (const auto playing = voice.lock()) playing->Channel->Stop();
}

Voice Voice::SetLooping(bool loops) const {
    const auto playing = voice.lock();
    if (!playing) return *this;
    playing->Channel->SetLooping(loops);
    if (loops) playing->Bus = SoundGroup().Bus;  // else a mod's loop would outlast the explosion
    return *this;
}

Voice Voice::StopWithObject() const {
    if (const auto playing = voice.lock()) playing->StopsWithObject = true;
    return *this;
}

}  // namespace engine
