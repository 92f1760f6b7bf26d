#include "engine/ui/Pointer.h"

#include <algorithm>
#include <utility>

#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {
namespace {

bool isOverInterface = false;
Ptr<GameObject> hovered, pressed;

GameObject* HandlerAbove(GameObject* object) {
    while (object && EnabledComponents<PointerHandler>(*object).empty()) object = object->Parent();
    return object;
}

void Tell(const GameObject* object, void (PointerHandler::*event)()) {
    if (!object) return;
    for (PointerHandler* handler : EnabledComponents<PointerHandler>(*object))
        Console::Guard([&] { (handler->*event)(); }, [&] { return object->Path(); });
}

/// A finger is somewhere only while it touches, up to the frame of its release.
bool IsPointerPresent() {
    if (Input::IsHeld(MouseButton::Left) || Input::WentUp(MouseButton::Left)) return true;
    return Input::IsPointerInside() && !Input::PointerIsFinger;
}

}  // namespace

GameObject* Pointer::ObjectAt(Vec2 pixel) {
    GameObject* topmost = nullptr;
    for (const UiElement& element : Canvas::AllElements())
        if (element.BlocksPointer && element.Contains(pixel) &&
            std::ranges::any_of(EnabledComponents<Graphic>(*element.Object), &Graphic::StopsPointer))
            topmost = element.Object;
    return topmost;
}

bool Pointer::IsOverInterface() {
    return isOverInterface;
}

void Pointer::RaiseEvents() {
    GameObject* hit = IsPointerPresent() ? ObjectAt(Input::PointerPosition()) : nullptr;
    isOverInterface = hit != nullptr;

    const Ptr<GameObject> target = HandlerAbove(hit);
    if (target.Get() != hovered.Get()) {
        Tell(std::exchange(hovered, target), &PointerHandler::OnPointerExit);
        Tell(target, &PointerHandler::OnPointerEnter);
    }
    if (Input::WentDown(MouseButton::Left)) {
        pressed = target;
        Tell(target, &PointerHandler::OnPointerDown);
    }
    if (Input::WentUp(MouseButton::Left)) {
        const Ptr<GameObject> released = std::exchange(pressed, nullptr);
        Tell(released, &PointerHandler::OnPointerUp);
        if (released.Get() == target.Get()) Tell(released, &PointerHandler::OnPointerClick);
    }
}

}  // namespace engine
