#pragma once

#include <optional>

#include "engine/math/Math.h"

namespace engine {

/// A long sheet under a window, moved as on a phone: a drag scrolls and glides on, two fingers or a double tap zoom.
/// The wheel scrolls, or with a control key zooms. Places on the sheet are in its own widths, from its upper left
/// corner; places in the window are pixels from the window's upper left corner.
class PanAndZoom {
public:
    static constexpr float LARGEST_ZOOM = 4;

    float SheetLength = 0;
    bool CanZoom = true;

    /// Where the window is on the screen: its upper left corner, and its size.
    void SetWindow(Vec2 corner, Vec2 size);
    /// Follows this frame's fingers and wheel.
    void Step();

    /// At 1 the sheet is as wide as the window.
    float Zoom() const { return zoom; }
    void SetZoom(float newZoom) { ZoomAt(Vec2(0), newZoom); }
    /// The place on the sheet that is in the window's upper left corner.
    Vec2 Scroll() const { return scroll; }
    void ScrollTo(Vec2 place);
    float PixelsPerUnit() const { return windowSize.x * zoom; }

private:
    struct Tap {
        Vec2 Place;
        double Time;
    };

    Vec2 InWindow(Vec2 pixel) const { return {pixel.x - windowCorner.x, windowCorner.y - pixel.y}; }
    void MoveBy(Vec2 pixels);
    void ZoomAt(Vec2 place, float newZoom);
    void Drag();
    void Pinch();
    void Release();

    Vec2 windowCorner{0}, windowSize{1};
    Vec2 scroll{0};
    float zoom = 1;
    Vec2 velocity{0};  ///< pixels a second
    bool isHeld = false;
    std::optional<Vec2> tapOrigin;  ///< until the press has become a drag
    std::optional<Tap> lastTap;
};

}  // namespace engine
