#pragma once

#include "engine/time/Tween.h"
#include "mods/api/JxFramework.h"

namespace sample {

/// Lets a key sink and click when it is pressed, and then calls the action.
inline void WhenPressed(game::JxSelectable& key, const game::JxAudio& audio, std::function<void()> action) {
    key.OnInteract.Add([&key, &audio, action, rest = key.Owner().LocalPosition()] {
        key.Owner().SetLocalPosition(rest - engine::UP * 0.006f);
        engine::Tween::MoveLocal(key.Owner(), rest, 0.2f);
        key.AddInteractionPunch(0.5f);
        audio.PlayGameSoundAtTransform(game::JxAudio::SoundEffect::ButtonPress, key.Owner());
        action();
        return false;  // a key has no children to go into
    });
}

}  // namespace sample
