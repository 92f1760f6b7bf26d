#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace game {

/// Gives the whole mesh of its object one colour, which multiplies its material's.
class VertexColor : public engine::Component {
public:
    engine::Color VertColor = engine::WHITE;  ///< a change shows in the same frame

    void ApplyColor();

private:
    void OnCreated() override { ApplyColor(); }
    void OnLateStep() override;

    engine::Color lastColor = engine::WHITE;

    BOOST_DESCRIBE_CLASS(VertexColor, (engine::Component), (VertColor), (), ())
};

}  // namespace game
