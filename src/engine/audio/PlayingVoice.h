#pragma once

#include <optional>

#include "engine/audio/Channel.h"
#include "engine/scene/GameObject.h"

namespace engine {

/// What the audio manager knows of one playing of a sound group; others hold a `Voice`.
struct PlayingVoice {
    std::shared_ptr<engine::Channel> Channel;
    std::string Group;
    std::string Bus;
    float Volume = 1;
    std::optional<Vec3> Position;  ///< none for a flat one
    std::optional<Ptr<const GameObject>> Followed;
    bool StopsWithObject = false;
};

}  // namespace engine
