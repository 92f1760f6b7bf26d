#pragma once

#include "engine/scene/Component.h"
#include "engine/text/TextBlock.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// Words on a canvas. Their box is the rectangle of their object.
class Label : public Component, public TextBlock, public Graphic {
public:
    Label() { Size = 16; }

    /// Its layout in the rectangle that it has now, whether or not it has been drawn there.
    const TextLayout& LayoutOnScreen();
    /// The room that the text takes at its full size, with air above and below. A width of 0 sets no limit.
    Vec2 NeededSize(float width) const;

    void Draw(const UiElement& element, Overlay& overlay) override;
    bool StopsPointer() const override { return false; }

private:
    mutable CachedLayout unshrunk;

    BOOST_DESCRIBE_CLASS(Label, (Component, TextBlock), (), (), ())
};

}  // namespace engine
