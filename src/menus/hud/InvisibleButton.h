#pragma once

#include "engine/ui/Graphic.h"

namespace game {

/// An area of a canvas that takes the pointer and shows nothing.
class InvisibleButton : public engine::Component, public engine::Graphic {
public:
    void Draw(const engine::UiElement&, engine::Overlay&) override {}
    bool StopsPointer() const override { return true; }

    BOOST_DESCRIBE_CLASS(InvisibleButton, (engine::Component), (), (), ())
};

}  // namespace game
