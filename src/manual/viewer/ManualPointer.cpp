#include "manual/viewer/ManualPointer.h"

#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/input/Input.h"
#include "engine/ui/Pointer.h"
#include "input/pointer/DoubleClick.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/InteractiveManualGridView.h"
#include "manual/viewer/InteractiveManualLargePageView.h"

namespace game {
namespace {

using engine::Input;
using engine::MouseButton;

constexpr float ZOOM_PER_NOTCH = 0.12f;
/// In pixels. Fewer than on a bomb, since a page is often dragged by less.
constexpr float LONGEST_PAGE_CLICK_TRAVEL = 8;

}  // namespace

bool ManualPointer::IsInUse() {
    return Input::PointerDelta() != engine::Vec2(0) || Input::ScrollDelta().y != 0 ||
           Input::WentDown(MouseButton::Left) || Input::WentDown(MouseButton::Right);
}

bool ManualPointer::GoesBack() {
    return Input::WentDown(MouseButton::Right);
}

void ManualPointer::Step(InteractiveManual& manual) {
    const bool isClick = ReadClick();
    const bool isOnHelpSign =
        isClick && InteractiveManual::IsAt(*manual.HelpSign, manual.PointAt(Input::PointerPosition()));
    if (manual.IsHelpOverlayEnabled() || isOnHelpSign) {
        if (!isClick) return;
        manual.ToggleHelpOverlay();
        DoubleClick::Ignore();
    } else if (manual.CurrentView() == InteractiveManual::ViewEnum::GridView) {
        StepGrid(manual, isClick);
    } else {
        StepPages(manual, isClick);
    }
}

bool ManualPointer::ReadClick() {
    if (Input::WentDown(MouseButton::Left) && !engine::Pointer::IsOverInterface()) press = {Input::PointerPosition()};
    if (!press) return false;
    press->HasTravelled |= glm::distance(Input::PointerPosition(), press->Origin) > LONGEST_PAGE_CLICK_TRAVEL;
    if (Input::IsHeld(MouseButton::Left) || std::exchange(press, std::nullopt)->HasTravelled) return false;
    if (DoubleClick::IsIgnored()) return false;
    DoubleClick::NotePress();
    return true;
}

void ManualPointer::StepGrid(InteractiveManual& manual, bool isClick) {
    InteractiveManualGridView& grid = *manual.GridView;
    notches += Input::ScrollDelta().y;
    if (const int rows = static_cast<int>(notches); rows != 0) {
        notches -= rows;
        return grid.Scroll(-rows);
    }
    if (!isClick && Input::PointerDelta() == engine::Vec2(0)) return;

    // Pointing at a row that only peeps in must not scroll the next one under the pointer.
    Selectable* node = grid.NodeAt(manual.PointAt(Input::PointerPosition()));
    if (!node || !(isClick || grid.IsInFullView(*node))) return;
    manual.SelectableManager->Select(node, false);
    if (!isClick) return;
    manual.SelectableManager->HandleInteract();
    DoubleClick::Ignore();
}

void ManualPointer::StepPages(InteractiveManual& manual, bool isClick) {
    InteractiveManualLargePageView& pages = *manual.LargePageView;
    const engine::Vec3 point = manual.PointAt(Input::PointerPosition());
    if (const float wheel = Input::ScrollDelta().y; wheel != 0) pages.ZoomAt(point, wheel * ZOOM_PER_NOTCH);
    if (press && !Input::WentDown(MouseButton::Left))
        pages.Drag(point - manual.PointAt(Input::PointerPosition() - Input::PointerDelta()));
    if (!isClick) return;

    if (InteractiveManual::IsAt(*pages.OnePageSign, point) || InteractiveManual::IsAt(*pages.TwoPagesSign, point))
        pages.ToggleSideBySideView();
    else if (const int edge = pages.EdgeAt(point))
        pages.TurnTowards(edge);
}

}  // namespace game
