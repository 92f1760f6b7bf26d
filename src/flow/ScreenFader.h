#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Lays the faders' colour over the picture of the camera that it sits on.
class ScreenFader : public engine::Component {
private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ScreenFader, (engine::Component), (), (), ())
};

}  // namespace game
