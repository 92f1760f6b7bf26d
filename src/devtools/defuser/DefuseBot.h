#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The automated defuser.
class DefuseBot : public engine::Component {};

}  // namespace game
