#pragma once

#include <optional>

#include "engine/headset/TrackedPose.h"

namespace engine {

class GameObject;
class Overlay;

/// Where a headset shows what a flat screen would lay over its picture: upright in the world, ahead of where the head
/// was when the notice came. It moves only when the player has left it out of sight.
class NoticeBoard {
public:
    /// From the overlay's pixels into the world.
    Mat4 Place(const Overlay& notices, const GameObject& head);

private:
    std::optional<TrackedPose> reader;
};

}  // namespace engine
