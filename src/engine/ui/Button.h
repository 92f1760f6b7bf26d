#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

namespace engine {

/// Makes the graphics on and below its object clickable, and shows on the `Image` beside it how it is being touched.
class Button : public Component, public PointerHandler {
public:
    bool Interactable = true;
    /// What the image shows instead of its own colour.
    std::optional<Color> HoverColour, PressedColour, DisabledColour;

    Event<void()> OnClick;

    /// Whether it is enabled and interactable, and no group around it forbids it.
    bool IsInteractable() const;
    /// Raises `OnClick`, if it is interactable.
    void Click();
    /// The colour that its image has now.
    Color Tint(Color own) const;

private:
    void OnPointerEnter() override { isHovered = true; }
    void OnPointerExit() override { isHovered = false; }
    void OnPointerDown() override { isPressed = true; }
    void OnPointerUp() override { isPressed = false; }
    void OnPointerClick() override { Click(); }

    bool isHovered = false;
    bool isPressed = false;

    BOOST_DESCRIBE_CLASS(Button, (Component), (Interactable, HoverColour, PressedColour, DisabledColour), (), ())
};

}  // namespace engine
