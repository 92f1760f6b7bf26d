#pragma once

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/InteractiveObject.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "input/HeldPose.h"
#include "input/QvInputManager.h"
#include "platform/AndroidPlatformUtil.h"
#include "support/RoundTest.h"

/// A round whose bomb has a button and a keypad on its front, played through the same door as real devices.
class ControlsTest : public RoundTest {
protected:
    engine::Ptr<game::Selectable> Button, Cap, Keypad;
    /// Of the cap and the keys.
    int Presses = 0;

    /// Before the round begins.
    static void UsePhone() { game::AbstractPlatformUtil::SetInstance(std::make_unique<game::AndroidPlatformUtil>()); }

    void Begin() {
        using enum game::ComponentTypeEnum;
        Mission.GeneratorSetting.NumStrikes = 9;
        Mission.GeneratorSetting.FrontFaceOnly = true;
        StartRound({BigButton, Keypad});
        Button = Module(BigButton).GetComponent<game::Selectable>();
        this->Keypad = Module(Keypad).GetComponent<game::Selectable>();
        Cap = Button->GetDefaultChild();
        for (game::Selectable* part : {Cap.Get(), Key(0), Key(1), Key(2), Key(3)})
            part->OnInteract.Add([this] { return ++Presses < 0; });
    }

    game::Selectable* Key(int index) const { return Keypad->Children.at(index); }
    bool IsCapDown() const { return Cap->IsInteracting(); }

    static game::SelectableManager& Selection() { return *game::QvInputManager::Instance->SelectableManager; }
    static game::Selectable* Parent() { return Selection().GetCurrentParent(); }
    static game::Selectable* BombNode() { return Bomb().GetComponent<game::Selectable>(); }
    static bool IsHeld() { return Selection().GetCurrentFloatingHoldable(); }
    static bool IsSeenWhole() {
        const game::Selectable* module = Parent();
        while (module && !module->FocusOnInteraction) module = module->Parent;
        return IsHeld() && !module;
    }
    static game::HeldPose Pose() { return game::HeldPose::Of(Selection()); }
    static void Settle() { RunSeconds(1.5f); }

    static engine::Vec2 PixelOf(const game::Selectable* node) {
        const game::Highlightable& highlight = *node->Highlight;
        return engine::Camera::Main()->WorldToScreenPoint(
            highlight.Owner().TransformPoint(highlight.HitBounds().Center));
    }

    static void Hold(engine::Vec2 pixel, engine::MouseButton button = engine::MouseButton::Left) {
        engine::Input::FeedPointer(OnScreen(pixel));
        engine::Input::FeedButton(button, true);
        RunFrames();
    }
    static void Release(engine::MouseButton button = engine::MouseButton::Left) {
        engine::Input::FeedButton(button, false);
        RunFrames();
    }
    static void Click(engine::Vec2 pixel, engine::MouseButton button = engine::MouseButton::Left) {
        Hold(pixel, button);
        Release(button);
        Settle();
    }
    /// An unhurried double click, or with less time between, an impatient one.
    static void ClickTwice(engine::Vec2 pixel, float secondsBetween = 0.3f) {
        Hold(pixel);
        Release();
        RunSeconds(secondsBetween);
        Click(pixel);
    }
    static void Drag(engine::Vec2 from, engine::Vec2 to, engine::MouseButton button = engine::MouseButton::Left) {
        constexpr int STEPS = 40;
        Hold(from, button);
        for (float step = 1; step <= STEPS; ++step) {
            engine::Input::FeedPointer(engine::Lerp(from, to, step / STEPS));
            RunFrames();
        }
        Release(button);
        Settle();
    }
    static engine::SharedDevice Plug() {
        const auto pad = std::make_shared<engine::InputDevice>("Pad");
        engine::Gamepads::Attach(pad);
        return pad;
    }
    static void Tap(const engine::SharedDevice& pad, engine::PadControl control) {
        pad->FeedButton(control, true);
        pad->FeedButton(control, false);
        Settle();
    }
    static void PressEscape() {
        engine::Input::FeedKey(engine::Key::Escape, true);
        engine::Input::FeedKey(engine::Key::Escape, false);
        RunFrames();
    }
};
