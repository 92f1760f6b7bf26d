#include "core/interaction/InteractiveObject.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(InteractiveObject);

void InteractiveObject::Interact() {
    isInteracting = true;
    OnInteract(*this);
}

void InteractiveObject::InteractEnded() {
    if (isInteracting) OnInteractEnded(*this);
    isInteracting = false;
}

void InteractiveObject::InvokeOnInteractComplete() {
    const auto* selectable = GetComponent<Selectable>();
    if (selectable && selectable->HasInteractEnded) return;
    OnInteractComplete(*this);
    OnInteractComplete.Clear();
}

}  // namespace game
