#pragma once

#include <memory>

namespace engine {

struct PlayingVoice;

/// Names one playing of a sound group. Every operation on an empty handle, or after the sound's end, does nothing.
class Voice {
public:
    Voice() = default;
    explicit Voice(std::weak_ptr<PlayingVoice> voice) : voice(std::move(voice)) {}

    bool IsPlaying() const;
    void Stop() const;
    /// A voice that no longer loops plays to the end of its clip.
    Voice SetLooping(bool loops) const;
    /// Lets it stop when the object that it follows is deactivated or destroyed.
    Voice StopWithObject() const;

private:
    std::weak_ptr<PlayingVoice> voice;
};

}  // namespace engine
