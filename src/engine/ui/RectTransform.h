#pragma once

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {

/// The rectangle of an object below a `Canvas`, in the canvas's units with y up. An object without one fills its
/// parent. The object's local scale and its turn about z apply around the pivot; its local position is not used.
class RectTransform : public Component {
public:
    /// Two corners as shares of the parent's rectangle. Where they differ, this one stretches with its parent.
    Vec2 AnchorMin{0.5f};
    Vec2 AnchorMax{0.5f};
    Vec2 Pivot{0.5f};  ///< as a share of its own rectangle
    Vec2 Position{0};  ///< of the pivot, from the anchors
    Vec2 Size{0};      ///< added to the span between the anchors

    /// Where it lies in a parent of that size, from the parent's lower left corner.
    Rect PlaceIn(Vec2 parentSize) const {
        const Vec2 span = (AnchorMax - AnchorMin) * parentSize;
        return {AnchorMin * parentSize + Position - Size * Pivot, span + Size};
    }

private:
    BOOST_DESCRIBE_CLASS(RectTransform, (Component), (AnchorMin, AnchorMax, Pivot, Position, Size), (), ())
};

}  // namespace engine
