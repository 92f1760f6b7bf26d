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
    if (const auto playing = voice.lock()) playing->Channel->SetLooping(loops);
    return *this;
}

Voice Voice::StopWithObject() const {
    if (const auto playing = voice.lock()) playing->StopsWithObject = true;
    return *this;
}

}  // namespace engine
