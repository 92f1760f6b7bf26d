#pragma once

#include "engine/math/Color.h"
#include "engine/math/Shapes.h"
#include "engine/render/Overlay.h"
#include "engine/scene/Component.h"

namespace engine {

/// An object below a canvas, and where it is on the screen.
struct UiElement {
    GameObject* Object;
    Vec2 Size;  ///< in the canvas's units
    /// From those units, counted from the element's lower left corner, to pixels.
    glm::mat3 ToScreen;
    float Alpha = 1;            ///< the product of the groups around it
    bool BlocksPointer = true;  ///< unless a group around it lets the pointer through

    Vec2 OnScreen(Vec2 point) const { return ToScreen * Vec3(point, 1); }
    Vec2 MiddleOnScreen() const { return OnScreen(Size / 2.0f); }
    Color Faded(Color colour) const { return colour.WithAlpha(colour.A * Alpha); }
    float PixelsPerUnit() const { return glm::length(Vec2(ToScreen[0])); }
    bool Contains(Vec2 pixel) const { return Rect{Vec2(0), Size}.Contains(glm::inverse(ToScreen) * Vec3(pixel, 1)); }
};

/// The root of a flat interface over the whole picture. Nothing is laid out until it is drawn or pointed at.
/// docs/text.md tells how to author one.
class Canvas : public Component {
public:
    int SortOrder = 0;  ///< a higher one lies on top
    /// The units are scaled so that this much just fits the screen. With zero, they are pixels.
    Vec2 ReferenceSize{1280, 720};
    /// Where it shows when there is a headset.
    Overlay::Surface InHeadset = Overlay::Surface::Window;

    /// The active objects of all enabled canvases, from back to front.
    static std::vector<UiElement> AllElements();
    /// Where an object is on the screen; none unless it is active and on or below a canvas.
    static std::optional<UiElement> ElementOf(const GameObject& object);
    /// Happens by itself in every frame that is drawn.
    static void DrawAll(Overlay& overlay);

    /// Its own object and the active ones below it, from back to front. A canvas among them stands for itself.
    std::vector<UiElement> Elements() const;
    float PixelsPerUnit() const;
    /// The screen in its units.
    Vec2 Size() const;

private:
    void OnEnabled() override;
    void OnDisabled() override;

    BOOST_DESCRIBE_CLASS(Canvas, (Component), (SortOrder, ReferenceSize, InHeadset), (), ())
};

/// Fades and switches everything on and below its object together.
class CanvasGroup : public Component {
public:
    float Alpha = 1;
    bool Interactable = true;   ///< off, its buttons do not answer
    bool BlocksPointer = true;  ///< off, the pointer goes through to whatever is behind

private:
    BOOST_DESCRIBE_CLASS(CanvasGroup, (Component), (Alpha, Interactable, BlocksPointer), (), ())
};

}  // namespace engine
