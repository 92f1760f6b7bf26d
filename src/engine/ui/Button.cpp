#include "engine/ui/Button.h"

#include "engine/data/TypeOf.h"
#include "engine/ui/Canvas.h"

namespace engine {

ENGINE_REGISTER_FOR_ALL(Button);

bool Button::IsInteractable() const {
    for (const GameObject* object = &Owner(); object; object = object->Parent())
        if (const auto* group = object->GetComponent<CanvasGroup>();
            group && group->IsEnabled() && !group->Interactable)
            return false;
    return Interactable && IsActiveAndEnabled();
}

void Button::Click() {
    if (IsInteractable()) OnClick();
}

Color Button::Tint(Color own) const {
    if (!Interactable) return DisabledColour.value_or(own);
    if (!isHovered || !IsInteractable()) return own;
    return (isPressed ? PressedColour : HoverColour).value_or(own);
}

}  // namespace engine
