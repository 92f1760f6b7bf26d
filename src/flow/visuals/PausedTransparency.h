#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Remembers how opaque a text or a mesh was while its menu screen is paused. Only code adds it.
class PausedTransparency : public engine::Component {
public:
    float Transparency = 0;
};

}  // namespace game
