/*
 * Turns the state of the pointer into enter, exit, down, up and click calls on handlers. Each
 * `RaiseEvents` finds the topmost object that stops the pointer, climbs to the nearest one with
 * enabled handlers and compares it with what the previous calls left in the variables below.
 * `IsOverInterface` repeats the finding of the latest call, so it is current once `RaiseEvents`
 * has run in a frame.
 */
#include "engine/ui/Pointer.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {
namespace {

/// Pixels along either axis.
constexpr float LONGEST_CLICK_TRAVEL = 30;

bool isOverInterface = false;
Ptr<GameObject> hovered, pressed;
/// Where the finger came down, until it has been dragged from there.
std::optional<Vec2> tapOrigin;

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
    // A later match replaces an earlier one, so the last in the list counts as topmost.
    for (const UiElement& element : Canvas::AllElements())
        if (element.BlocksPointer && element.Contains(pixel) &&
            std::ranges::any_of(EnabledComponents<Graphic>(*element.Object), &Graphic::StopsPointer))
            topmost = element.Object;
    return topmost;
}

bool Pointer::IsOverInterface() {
    return isOverInterface;
}

bool Pointer::IsDrag(Vec2 travel) {
    return std::max(std::abs(travel.x), std::abs(travel.y)) > LONGEST_CLICK_TRAVEL;
}

void Pointer::RaiseEvents() {
    GameObject* hit = IsPointerPresent() ? ObjectAt(Input::PointerPosition()) : nullptr;
    // Taken from the hit, not from the target: a plain panel without handlers also covers the
    // world.
    isOverInterface = hit != nullptr;

    const Ptr<GameObject> target = HandlerAbove(hit);
    if (target.Get() != hovered.Get()) {
        Tell(std::exchange(hovered, target), &PointerHandler::OnPointerExit);
        Tell(target, &PointerHandler::OnPointerEnter);
    }
    if (Input::WentDown(MouseButton::Left)) {
        pressed = target;
        tapOrigin = Input::PointerPosition();
        Tell(target, &PointerHandler::OnPointerDown);
    }
    // Travel of 30 pixels along an axis is still a tap, 31 is not. Dragging back does not restore
    // the click, as the origin is gone until the next press.
    if (tapOrigin && !Input::Touches().empty() && IsDrag(Input::PointerPosition() - *tapOrigin)) tapOrigin.reset();
    if (Input::WentUp(MouseButton::Left)) {
        // The release goes to the object that was pressed, even if another is under the pointer by
        // now.
        const Ptr<GameObject> released = std::exchange(pressed, nullptr);
        Tell(released, &PointerHandler::OnPointerUp);
        if (tapOrigin && released.Get() == target.Get()) Tell(released, &PointerHandler::OnPointerClick);
    }
}

}  // namespace engine
