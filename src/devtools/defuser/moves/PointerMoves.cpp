#include "devtools/defuser/moves/PointerMoves.h"

#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "devtools/defuser/Attempts.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace game {
namespace {

using engine::Task;
using engine::Vec2;
using engine::Vec3;

/// Pixels in a frame that still count as being at rest.
constexpr float STEADY_PIXELS = 2;
constexpr float STEADY_DEGREES = 1;

bool IsOnScreen(Vec2 pixel) {
    return engine::Rect{Vec2(0), Vec2(engine::Screen::Size())}.Contains(pixel);
}

engine::Button* ButtonAt(Vec2 pixel) {
    const engine::GameObject* topmost = engine::Pointer::ObjectAt(pixel);
    return topmost ? topmost->GetComponentInParent<engine::Button>() : nullptr;
}

const Selectable* SelectableAt(const engine::Camera& camera, Vec2 pixel) {
    const engine::Ray ray = camera.ScreenPointToRay(pixel);
    const auto hits =
        engine::Physics::RaycastAll(ray, engine::Physics::ANY_DISTANCE, engine::MaskOf(layers::INTERACTIVE));
    const SelectableArea* area = SelectableArea::AimedAt(ray, hits);
    return area ? area->Selectable.Get() : nullptr;
}

}  // namespace

Task PointerMoves::Select() {
    return Click(NameOfSelection(), LookForSelection());
}

Task PointerMoves::Continue() {
    return Click("the middle", [] { return Sighting(Vec2(engine::Screen::Size()) / 2.0f); });
}

Task PointerMoves::SelectAndHold() {
    if (!pressedAt) co_await Press(NameOfSelection(), LookForSelection());
    co_await engine::EndOfFrame();
}

Task PointerMoves::ReleaseHeldSelection() {
    Lift();
    co_await engine::EndOfFrame();
}

PointerMoves::Sighting PointerMoves::Locate(const Selectable& target) const {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera || !target.IsSelectableAreaActive()) return {};
    for (const Vec3 point : PointsToAimAt(target)) {
        const Vec2 pixel = camera->WorldToScreenPoint(point);
        if (IsOnScreen(pixel) && SelectableAt(*camera, pixel) == &target && !ButtonAt(pixel)) return pixel;
    }
    return {};
}

PointerMoves::Sighting PointerMoves::LocateButton(const engine::Button* button) {
    if (!button || !button->IsInteractable()) return {};
    const auto element = engine::Canvas::ElementOf(button->Owner());
    if (!element) return {};
    const Vec2 pixel = element->MiddleOnScreen();
    return IsOnScreen(pixel) && ButtonAt(pixel) == button ? Sighting(pixel) : std::nullopt;
}

Task PointerMoves::Click(std::string name, Look look) {
    co_await Press(name, look);
    // A finger's tap counts where it lifts, so it follows a target that has moved.
    if (pressedAt) pressedAt = look().value_or(*pressedAt);
    co_await ReleaseHeldSelection();
}

Task PointerMoves::Press(std::string name, Look look) {
    Attempts attempts(fmt::format("reach {} on the screen", name));
    Sighting before = look();
    while (attempts.Next()) {
        co_await engine::EndOfFrame();
        const Sighting now = look();
        if (now && before && glm::distance(*now, *before) < STEADY_PIXELS && !Manager().IsRotatingToFocus()) {
            logger.Debug("Press: {0} at {1},{2}", name, now->x, now->y);
            pressedAt = now;
            Feed(*now, /*down=*/true);
            co_await engine::EndOfFrame();
            co_return;
        }
        before = now;
    }
}

Task PointerMoves::Drag(Vec2 way) {
    constexpr int FRAMES = 12;
    const Vec2 start = (Vec2(engine::Screen::Size()) - way) / 2.0f;
    for (int frame = 0; frame <= FRAMES; ++frame) {
        pressedAt = start + way * (static_cast<float>(frame) / FRAMES);
        Feed(*pressedAt, /*down=*/true);
        co_await engine::EndOfFrame();
    }
    co_await ReleaseHeldSelection();
}

void PointerMoves::Lift() {
    if (const Sighting place = std::exchange(pressedAt, {})) Feed(*place, /*down=*/false);
}

Task PointerMoves::Settle() {
    Attempts attempts("let the held object come to rest");
    const auto angles = [] { return Vec2(Manager().GetZSpin(), Manager().GetHeldObjectTiltEulerAngles().x); };
    Vec2 before{0};
    do {
        before = angles();
        co_await engine::EndOfFrame();
    } while ((Manager().IsRotatingToFocus() || glm::distance(angles(), before) > STEADY_DEGREES) && attempts.Next());
}

PointerMoves::Look PointerMoves::LookForSelection() const {
    return [this, target = engine::Ptr(Selection())] { return target ? Locate(*target) : std::nullopt; };
}

std::string PointerMoves::NameOfSelection() const {
    const Selectable* selection = Selection();
    return selection ? selection->Owner().Path() : "nothing";
}

}  // namespace game
