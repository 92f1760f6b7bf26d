#include "devtools/defuser/moves/TouchMoves.h"

#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/World.h"
#include "input/pointer/TouchControls.h"
#include "manual/web/WebManual.h"
#include "menus/hud/BackUI.h"
#include "menus/hud/BombRotationUI.h"
#include "modules/knob/NeedyKnobTouchUI.h"
#include "modules/knob/PointingKnob.h"
#include "modules/parts/AbstractWire.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

using engine::Button;
using engine::Task;
using engine::Vec2;

constexpr int FINGER = 0;

template <class Overlay>
const Overlay* OverlayOf(const engine::Component& part) {
    const Selectable* module = part.GetComponent<Selectable>();
    while (module && !module->FocusOnInteraction) module = module->Parent;
    return module ? module->GetComponentInChildren<Overlay>() : nullptr;
}

/// The one that a player takes for the wire's, whichever wire it really cuts.
const Button* ButtonNearest(const AbstractWire& wire) {
    const auto* overlay = OverlayOf<ModuleTouchUI>(wire);
    if (!overlay) return nullptr;
    const engine::GameObject& anchor = wire.TouchUIAnchor ? *wire.TouchUIAnchor : wire.Owner();
    const Vec2 pixel = engine::Camera::Main()->WorldToScreenPoint(anchor.Position());
    const std::vector<Button*> buttons = overlay->GetComponentsInChildren<Button>();
    if (buttons.empty()) return nullptr;
    return std::ranges::min(buttons, {}, [pixel](const Button* button) {
        return glm::distance(engine::Canvas::ElementOf(button->Owner()).value().MiddleOnScreen(), pixel);
    });
}

}  // namespace

Task TouchMoves::LetGo() {
    return Click("the back button", [] {
        if (const auto* manual = engine::World::FindComponent<WebManual>()) return LocateButton(manual->BackButton);
        const auto* panel = engine::World::FindComponent<BackUI>();
        return LocateButton(panel ? panel->Back.Get() : nullptr);
    });
}

Task TouchMoves::Rotate(Direction direction) {
    const Look look = [direction]() -> Sighting {
        const auto* arrows = engine::World::FindComponent<BombRotationUI>();
        if (!arrows) return {};
        // A tilted bomb has other arrows, by which it first comes level again.
        const Button* wanted = direction == Direction::Left ? arrows->LeftArrow : arrows->RightArrow;
        for (const Button* arrow :
             std::array<const Button*, 4>{wanted, arrows->UpArrow, arrows->DownArrow, arrows->RollLeftArrow})
            if (arrow->Owner().IsActiveSelf()) return LocateButton(arrow);
        return {};
    };
    co_await Settle();
    // The first practice bomb has none.
    const bool hasArrows = PlayerSettingsManager::Instance().PlayerSettings().ShowRotationUI &&
                           engine::World::FindComponent<BombRotationUI>();
    Task turn = hasArrows ? Click("the arrow that turns the bomb", look) : RotateByDrag(direction);
    co_await turn;
    co_await Settle();
}

Task TouchMoves::RotateByDrag(Direction direction) {
    const float pitch = Manager().GetHeldObjectTiltEulerAngles().x;
    const Vec2 degrees{direction == Direction::Left ? -TURN_STEP : TURN_STEP,
                       Manager().StartedOnBackFace() ? pitch : -pitch};
    return Drag(degrees / TouchControls::Find()->RotateAmountModifier * engine::Screen::Size().y);
}

void TouchMoves::Feed(Vec2 pixel, bool down) {
    engine::Input::FeedTouch(FINGER, pixel, down);
}

TouchMoves::Sighting TouchMoves::Locate(const Selectable& target) const {
    if (const auto* wire = target.GetComponent<AbstractWire>()) return LocateButton(ButtonNearest(*wire));
    if (!target.GetComponent<PointingKnob>()) return PointerMoves::Locate(target);
    const auto* arrows = OverlayOf<NeedyKnobTouchUI>(target);
    return LocateButton(arrows ? arrows->RightArrow.Get() : nullptr);
}

}  // namespace game
