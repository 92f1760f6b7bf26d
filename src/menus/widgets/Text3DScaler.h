#pragma once

#include "engine/scene/Component.h"

namespace game {

/// A mark that authored texts may carry. It does nothing.
class Text3DScaler : public engine::Component {
    BOOST_DESCRIBE_CLASS(Text3DScaler, (engine::Component), (), (), ())
};

}  // namespace game
