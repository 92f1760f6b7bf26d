#pragma once

#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "input/QvInputManager.h"
#include "platform/DesktopPlatformUtil.h"

/// A scheme without a device. As the gamepad's it highlights the selection, and it keeps the held object untilted.
class TestControls : public game::AbstractControls {
public:
    bool IsInUse = false;

    void ResetRotation() override {}
    bool ShouldPushFloatingHoldablesBackFromCamera() const override { return true; }
    bool HighlightOnInteraction() const override {
        return game::QvInputManager::CurrentControlType() == game::ControlType::Gamepad;
    }
    void Enable() override { IsInUse = true; }
    void Disable() override { IsInUse = false; }

private:
    void OnStep() override {
        game::QvInputManager& input = *game::QvInputManager::Instance;
        if (!input.IsActiveController(this)) return;
        input.UpdateVibrate();
        game::SelectableManager& manager = *input.SelectableManager;
        if (!manager.IsRotatingToFocus()) manager.SetControlsRotation(manager.GetBaseHeldObjectTransform()->Rotation());
    }

    BOOST_DESCRIBE_CLASS(TestControls, (game::AbstractControls), (), (), ())
};

/// An input manager with a `TestControls` as gamepad, mouse, touch and hands, on a platform without gaze.
inline game::QvInputManager& MakeTestInput(game::ControlType type) {
    struct Platform : game::DesktopPlatformUtil {
        bool IsControlTypeSupported(game::ControlType type) const override { return type != game::ControlType::Gaze; }
    };
    game::AbstractPlatformUtil::SetInstance(std::make_unique<Platform>());
    engine::Classes::Register(engine::TypeOf<TestControls>());
    engine::GameObject& scheme = engine::Templates::Parse(R"({"components": [{"type": "TestControls"}]})");

    auto& original = *engine::Templates::Get("input/InputManager").GetComponent<game::QvInputManager>();
    original.GamepadControlsTemplate = original.MouseControlsTemplate = &scheme;
    original.TouchControlsTemplate = original.MotionControlsTemplate = &scheme;
    game::QvInputManager& input = game::QvInputManager::Create();
    input.SetControlType(type, /*firstSet=*/true);
    return input;
}
