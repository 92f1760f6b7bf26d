#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The bar that sweeps down the screen with an interaction hint. Its object is a rectangle on a canvas.
class Scanline : public engine::Component {
public:
    /// From 0, at the top of the screen, to 1, where the band that trails it has left the bottom.
    static float Offset() { return offset; }
    static void SetOffset(float newOffset);

private:
    void OnCreated() override;
    void Place();

    static inline engine::Ptr<Scanline> instance;
    static inline float offset = 0;

    BOOST_DESCRIBE_CLASS(Scanline, (engine::Component), (), (), ())
};

}  // namespace game
