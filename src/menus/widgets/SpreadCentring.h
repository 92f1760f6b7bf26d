#pragma once

#include "engine/scene/Component.h"

namespace game {

/// On the body of a book that is held: slides it to the right as it opens, so that its two pages lie evenly before the
/// eye, and further away where the window is too narrow for both.
class SpreadCentring : public engine::Component {
public:
    float Openness = 0;        ///< from 0 to 1, driven by whatever turns the cover
    float Shift = 0;           ///< metres from the middle of the open book to that of the closed one
    engine::Vec2 HalfSize{0};  ///< metres from the open book's middle to what must stay in sight

private:
    void OnLateStep() override;
    engine::Vec3 Place() const;

    BOOST_DESCRIBE_CLASS(SpreadCentring, (engine::Component), (Openness, Shift, HalfSize), (), ())
};

}  // namespace game
