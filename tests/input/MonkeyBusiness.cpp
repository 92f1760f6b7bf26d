#include "input/MonkeyBusiness.h"

#include "engine/Application.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace {

constexpr engine::Key MONKEYS_KEYS[] = {engine::Key::Escape, engine::Key::Return, engine::Key::DownArrow,
                                        engine::Key::LeftControl};
constexpr int CONTROLLER_BUTTONS = static_cast<int>(engine::ControllerButton::PadTouch) + 1;

std::vector<const game::Selectable*> PressableNodes() {
    std::vector<const game::Selectable*> nodes;
    for (const game::Selectable* node : engine::World::FindComponents<game::Selectable>())
        if (node->Highlight && node->IsSelectableAreaActive()) nodes.push_back(node);
    return nodes;
}

std::array<engine::ControllerState*, 3> ControllersOf(engine::SimulatedHeadset& headset) {
    return {&headset.FedHand(engine::Side::Left), &headset.FedHand(engine::Side::Right), &headset.FedTouchpad()};
}

}  // namespace

void MonkeyBusiness::HaveAFit(int frames) {
    for (int frame = 0; frame < frames; ++frame) {
        while (OneIn(4)) DoSomething();
        while (engine::SimulatedHeadset::Current() && OneIn(4)) UseHeadset();
        engine::Application::RunFrame(1 / dice.Range(20.0f, 144.0f));
        ChooseNextBomb();
        AfterFrame();
    }
}

void MonkeyBusiness::ChooseNextBomb() {
    int& seed = game::GameplayState::BombSeedToUse;
    if (seed == game::GameplayState::RANDOM_SEED) seed = dice.Range(0, 1000);
}

void MonkeyBusiness::LetGoOfEverything() {
    using engine::Gamepads, engine::Input;
    for (const auto button : {engine::MouseButton::Left, engine::MouseButton::Right}) Input::FeedButton(button, false);
    for (const engine::Key key : MONKEYS_KEYS) Input::FeedKey(key, false);
    for (const int finger : {1, 2}) Input::FeedTouch(finger, pointer, false);
    while (!Gamepads::Devices().empty()) Gamepads::Detach(Gamepads::Devices().back());
    if (auto* headset = engine::SimulatedHeadset::Current()) {
        for (engine::ControllerState* controller : ControllersOf(*headset)) {
            for (int button = 0; button < CONTROLLER_BUTTONS; ++button)
                controller->Set(engine::ControllerButton(button), false);
            controller->Pad = engine::Vec2(0);
        }
    }
    engine::Application::OnPause(false);
    Settle();
}

engine::Vec2 MonkeyBusiness::Anywhere(float reach) {
    const float x = dice.Range(-reach, reach);
    return {x, dice.Range(-reach, reach)};
}

engine::Vec2 MonkeyBusiness::Aim() {
    std::vector<engine::Vec2> targets;
    if (engine::Camera::Main())
        for (const game::Selectable* node : PressableNodes()) targets.push_back(PixelOf(node));
    for (const engine::Button* button : engine::World::FindComponents<engine::Button>())
        if (const auto element = engine::Canvas::ElementOf(button->Owner()))
            targets.push_back(element->MiddleOnScreen());
    if (!targets.empty() && OneIn(2)) return targets[dice.Index(targets.size())];
    return OneIn(2) ? pointer + Anywhere(60) : engine::Screen::Size() * (0.5f + Anywhere(0.55f));
}

void MonkeyBusiness::DoSomething() {
    using engine::Input;
    const int what = dice.Range(0, 100);
    if (what < 25) return Input::FeedPointer(pointer = Aim());
    if (what < 55) return Input::FeedButton(engine::MouseButton::Left, OneIn(2));
    if (what < 61) return Input::FeedButton(engine::MouseButton::Right, OneIn(4));
    if (what < 66) return FeedFinger();
    if (what < 72) return FeedKey();
    if (what < 98) return UsePads();
    if (what < 99) return OneIn(2) ? Input::FeedPointerLeft() : engine::Application::OnPause(OneIn(2));
    engine::Screen::SetSize(OneIn(2) ? 1280 : 700, 720);
}

void MonkeyBusiness::FeedFinger() {
    const int finger = dice.Range(1, 3);
    const engine::Vec2 place = Aim();
    engine::Input::FeedTouch(finger, place, OneIn(5));
}

void MonkeyBusiness::FeedKey() {
    const engine::Key key = MONKEYS_KEYS[dice.Index(std::size(MONKEYS_KEYS))];
    engine::Input::FeedKey(key, OneIn(3));
}

void MonkeyBusiness::UsePads() {
    using engine::PadControl;
    const auto& pads = engine::Gamepads::Devices();
    if (pads.size() < 2 && OneIn(20)) Plug();
    if (pads.empty()) return;
    const engine::SharedDevice pad = pads[dice.Index(pads.size())];
    if (OneIn(50)) return engine::Gamepads::Detach(pad);
    if (OneIn(6)) return pad->FeedRightStick(OneIn(2) ? Anywhere(1) : engine::Vec2(0));
    const auto control = OneIn(3) ? PadControl::Action1 : PadControl(dice.Range(0, int(PadControl::Start) + 1));
    pad->FeedButton(control, OneIn(2));
}

void MonkeyBusiness::UseHeadset() {
    engine::SimulatedHeadset& headset = *engine::SimulatedHeadset::Current();
    engine::ControllerState& controller = *ControllersOf(headset)[dice.Index(3)];
    const int what = dice.Range(0, 100);
    if (what < 60) {
        const auto button = engine::ControllerButton(OneIn(3) ? 0 : dice.Range(0, CONTROLLER_BUTTONS));
        return controller.Set(button, OneIn(2));
    }
    if (what < 70) return void(controller.Pad = Anywhere(0.7f));
    if (what < 71) return headset.FeedRecentering();

    // Head or hand turns to something, and a hand goes part of the way or all of it.
    const std::vector<const game::Selectable*> nodes = PressableNodes();
    if (nodes.empty()) return;
    const engine::Vec3 target = nodes[dice.Index(nodes.size())]->Highlight->Owner().Position();
    if (what < 82) return headset.LookAt(target);
    const engine::Side side = OneIn(2) ? engine::Side::Left : engine::Side::Right;
    const engine::Vec3 eye = headset.FedHeadInWorld().Position;
    const float share = OneIn(2) ? 1 : 0.3f;
    headset.FeedHand(side, {engine::Lerp(eye, target, share), engine::LookRotation(target - eye)});
}
