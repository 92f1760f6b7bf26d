#pragma once

#include "engine/render/assets/Texture.h"
#include "engine/scene/GameObject.h"

namespace engine {

/// Takes pictures of single objects, for whoever wants to look at their work.
class Studio {
public:
    /// What shows of a living object, filling the picture, under the studio's light. It is seen as a player sees a
    /// module: its y points at the eye and its z up. `turn` is yaw and pitch in degrees; a pitch of 90 suits what
    /// stands upright. Throws when nothing of it shows.
    static Texture Portrait(const GameObject& subject, int width, int height, Vec2 turn = Vec2(0));
};

}  // namespace engine
