#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// The player's ears. Of several, the one that was enabled last hears; without any, every sound is flat.
class AudioListener : public Component {
public:
    /// The gains, left and right, of a sound at this place; both are 1 for one close ahead.
    static Vec2 GainAt(Vec3 position);

private:
    void OnEnabled() override;
    void OnDisabled() override;

    BOOST_DESCRIBE_CLASS(AudioListener, (Component), (), (), ())
};

}  // namespace engine
