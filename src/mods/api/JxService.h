#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Marks an object of which the game keeps one copy alive while the mod is loaded.
class JxService : public engine::Component {
    BOOST_DESCRIBE_CLASS(JxService, (engine::Component), (), (), ())
};

}  // namespace game
