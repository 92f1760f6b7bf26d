#include "engine/desktop/PanAndZoom.h"

#include "engine/input/Input.h"
#include "engine/math/Shapes.h"
#include "engine/time/Time.h"
#include "engine/ui/Pointer.h"

namespace engine {
namespace {

constexpr float GLIDE_FRICTION = 3.5f;    // per second
constexpr float VELOCITY_MEMORY = 0.05f;  // seconds
constexpr float DOUBLE_TAP_SECONDS = 0.4f;
constexpr float DOUBLE_TAP_ZOOM = 2;
constexpr float WINDOWS_PER_NOTCH = 0.15f;
constexpr float ZOOM_FACTOR_PER_NOTCH = 1.15f;

constexpr Vec2 DOWNWARDS{1, -1};

}  // namespace

void PanAndZoom::SetWindow(Vec2 corner, Vec2 size) {
    windowCorner = corner;
    windowSize = glm::max(size, 1.0f);
    MoveBy(Vec2(0));
}

void PanAndZoom::ScrollTo(Vec2 place) {
    scroll = place;
    velocity = Vec2(0);
    MoveBy(Vec2(0));
}

void PanAndZoom::MoveBy(Vec2 pixels) {
    const Vec2 furthest = Vec2(1, SheetLength) - windowSize / PixelsPerUnit();
    scroll = glm::max(glm::min(scroll - pixels / PixelsPerUnit(), furthest), 0.0f);
}

void PanAndZoom::ZoomAt(Vec2 place, float newZoom) {
    const Vec2 onSheet = scroll + place / PixelsPerUnit();
    zoom = CanZoom ? std::clamp(newZoom, 1.0f, LARGEST_ZOOM) : 1;
    ScrollTo(onSheet - place / PixelsPerUnit());
}

void PanAndZoom::Step() {
    const Vec2 pointer = InWindow(Input::PointerPosition());
    if (Input::WentDown(MouseButton::Left)) {
        isHeld = Rect{Vec2(0), windowSize}.Contains(pointer);
        tapOrigin = pointer;
        velocity = Vec2(0);
    } else if (isHeld && Input::Touches().size() > 1) {
        Pinch();
    } else if (isHeld) {
        Drag();
    } else {
        MoveBy(velocity * Time::RealDelta());
        velocity *= std::exp(-GLIDE_FRICTION * Time::RealDelta());
    }
    if (isHeld && !Input::IsHeld(MouseButton::Left) && Input::Touches().empty()) Release();

    const float notches = Input::ScrollDelta().y;
    if (notches != 0 && (Input::IsHeld(Key::LeftControl) || Input::IsHeld(Key::RightControl)))
        ZoomAt(pointer, zoom * std::pow(ZOOM_FACTOR_PER_NOTCH, notches));
    else
        MoveBy({0, notches * WINDOWS_PER_NOTCH * windowSize.y});
}

void PanAndZoom::Drag() {
    if (tapOrigin && Pointer::IsDrag(InWindow(Input::PointerPosition()) - *tapOrigin)) tapOrigin.reset();
    const bool hasFinger = !Input::Touches().empty();
    const Vec2 move = (hasFinger ? Input::Touches().front().Delta : Input::PointerDelta()) * DOWNWARDS;
    MoveBy(move);
    const float seconds = Time::RealDelta();
    if (seconds > 0) velocity = glm::mix(move / seconds, velocity, std::exp(-seconds / VELOCITY_MEMORY));
}

void PanAndZoom::Pinch() {
    const Touch &a = Input::Touches()[0], &b = Input::Touches()[1];
    const float spanBefore = glm::distance(a.Position - a.Delta, b.Position - b.Delta);
    tapOrigin.reset();
    MoveBy((a.Delta + b.Delta) / 2.0f * DOWNWARDS);
    if (spanBefore > 0)
        ZoomAt(InWindow((a.Position + b.Position) / 2.0f), zoom * glm::distance(a.Position, b.Position) / spanBefore);
}

void PanAndZoom::Release() {
    isHeld = false;
    const std::optional<Tap> before = std::exchange(lastTap, std::nullopt);
    if (!tapOrigin) return;
    velocity = Vec2(0);
    if (before && Time::RealNow() - before->Time < DOUBLE_TAP_SECONDS && !Pointer::IsDrag(*tapOrigin - before->Place))
        ZoomAt(*tapOrigin, zoom > 1 ? 1 : DOUBLE_TAP_ZOOM);
    else
        lastTap = {*tapOrigin, Time::RealNow()};
}

}  // namespace engine
