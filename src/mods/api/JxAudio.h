#pragma once

#include "mods/api/JxSoundOverride.h"

namespace game {

/// Plays a mod's own sounds, by name, and the game's.
class JxAudio : public engine::Component {
public:
    /// A sound that is playing.
    struct JxAudioRef {
        engine::Event<void()> StopSound;  ///< filled by the game; empty when nothing was played
    };

    using Ref = std::shared_ptr<JxAudioRef>;
    using SoundEffect = JxSoundOverride::SoundEffect;
    using PlaySoundAtTransformHandler = engine::Event<void(const std::string& name, engine::GameObject& transform)>;
    using PlayGameSoundAtTransformHandler = engine::Event<void(SoundEffect sound, engine::GameObject& transform)>;
    using PlaySoundAtTransformWithRefHandler =
        engine::Event<Ref(const std::string& name, engine::GameObject& transform, bool loop)>;
    using PlayGameSoundAtTransformWithRefHandler = engine::Event<Ref(SoundEffect sound, engine::GameObject& transform)>;

    // Filled by the game.
    PlaySoundAtTransformHandler HandlePlaySoundAtTransform;
    PlayGameSoundAtTransformHandler HandlePlayGameSoundAtTransform;
    PlaySoundAtTransformWithRefHandler HandlePlaySoundAtTransformWithRef;
    PlayGameSoundAtTransformWithRefHandler HandlePlayGameSoundAtTransformWithRef;

    void PlaySoundAtTransform(const std::string& name, engine::GameObject& transform) const {
        HandlePlaySoundAtTransform(name, transform);
    }
    void PlayGameSoundAtTransform(SoundEffect sound, engine::GameObject& transform) const {
        HandlePlayGameSoundAtTransform(sound, transform);
    }
    /// The sound repeats until it is stopped, or its place is hidden or goes.
    Ref PlaySoundAtTransformWithRef(const std::string& name, engine::GameObject& transform) const {
        return HandlePlaySoundAtTransformWithRef(name, transform, true);
    }
    Ref PlayGameSoundAtTransformWithRef(SoundEffect sound, engine::GameObject& transform) const {
        return HandlePlayGameSoundAtTransformWithRef(sound, transform);
    }

    BOOST_DESCRIBE_CLASS(JxAudio, (engine::Component), (), (), ())
};

}  // namespace game
