#pragma once

#include <optional>

#include "input/hands/ControllerBinding.h"

namespace game {

/// Moves the parts of a SteamVR controller's model as the real ones are moved, through the animator beside it.
class QvSteamRenderModel : public engine::Component {
public:
    std::optional<engine::Side> index;  ///< without one, the parts rest
    bool updateDynamically = true;

private:
    void OnStep() override;

    BOOST_DESCRIBE_CLASS(QvSteamRenderModel, (engine::Component), (updateDynamically), (), ())
};

/// A hand with a SteamVR controller, whose one trigger both presses and takes.
class QvSteamVRController : public ControllerBinding {
public:
    /// A shell round the controller's head, with a child "Center". It warns of the other hand.
    engine::OptionalPtr<engine::GameObject> ControllerTop;
    engine::OptionalPtr<QvSteamRenderModel> RenderModel;

    QvSteamVRController();

    float GetAxis(JxHoldable::AxisEnum axis) const override;
    bool GetButtonState(JxHoldable::ButtonEnum button) const override;

private:
    void OnStep() override;
    void Vibrate(float strength) override;
    void HandleButtons();

    BOOST_DESCRIBE_CLASS(QvSteamVRController, (ControllerBinding), (ControllerTop, RenderModel), (), ())
};

}  // namespace game
