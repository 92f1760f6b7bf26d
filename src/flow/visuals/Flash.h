#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

namespace game {

/// Shows its object's renderer whenever it is enabled, and lets it die away through its `VertexColor`.
class Flash : public engine::Component {
public:
    float DimTime = 1;

private:
    void OnEnabled() override;

    engine::Tween dimming;

    BOOST_DESCRIBE_CLASS(Flash, (engine::Component), (DimTime), (), ())
};

}  // namespace game
