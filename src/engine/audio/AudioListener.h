#pragma once

#include "engine/render/Enlisted.h"

namespace engine {

/// The player's ears. Of several, the one that was enabled last hears. Without any the main camera does,
/// and without that every sound is flat.
class AudioListener : public Component, public Enlisted<AudioListener> {
public:
    /// The gains, left and right, of a sound at this place; both are 1 for one close ahead.
    static Vec2 GainAt(Vec3 position);

private:
    void OnEnabled() override { Enlist(); }
    void OnDisabled() override { Delist(); }

    BOOST_DESCRIBE_CLASS(AudioListener, (Component), (), (), ())
};

}  // namespace engine
