#pragma once

#include "engine/math/Color.h"
#include "engine/math/Shapes.h"
#include "engine/render/assets/Assets.h"
#include "engine/scene/Component.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A picture, or without one a plain panel, on a canvas.
class Image : public Component, public Graphic {
public:
    Color Colour = WHITE;
    TexturePtr Sprite;
    bool KeepsAspect = false;  ///< the picture is as large as fits, in the middle
    float CornerRadius = 0;    ///< half the shorter side, or more, makes a circle or a pill
    float BorderWidth = 0;
    Color BorderColour = WHITE;
    bool BlocksPointer = true;

    void Draw(const UiElement& element, Overlay& overlay) override;
    bool StopsPointer() const override { return BlocksPointer; }

private:
    Rect PlaceIn(Vec2 size) const;

    BOOST_DESCRIBE_CLASS(Image, (Component),
                         (Colour, Sprite, KeepsAspect, CornerRadius, BorderWidth, BorderColour, BlocksPointer), (), ())
};

}  // namespace engine
