#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Marks an object of which the game keeps one copy alive for the whole run.
class JxService : public engine::Component {
    BOOST_DESCRIBE_CLASS(JxService, (engine::Component), (), (), ())
};

}  // namespace game
