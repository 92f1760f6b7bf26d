#pragma once

#include "engine/scene/GameObject.h"
#include "input/AbstractHapticUtil.h"

namespace game {

/// The feel of working a part: what is held twitches at that place, and the controller vibrates.
void Punch(const engine::GameObject& part, HapticType type, float amplitude = 1);

}  // namespace game
