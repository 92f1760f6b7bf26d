#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Component.h"

namespace game {

class InteractiveManual;
class LoadingOverlayImage;

/// The manual on the monitor. Until an expert has claimed it, it shows the logo and says what is waited for.
class SecondScreenInteractiveManual : public engine::Component {
public:
    enum class StateEnum { Loading, WaitingForPrimaryInput, WaitingForSecondScreenInput, SecondScreenInputAcquired };
    BOOST_DESCRIBE_NESTED_ENUM(StateEnum, Loading, WaitingForPrimaryInput, WaitingForSecondScreenInput,
                               SecondScreenInputAcquired)

    engine::Ptr<game::InteractiveManual> InteractiveManualTemplate;
    engine::Ptr<engine::GameObject> Logo, WaitingForVRInstructions, VRReadyInstructions;
    engine::Ptr<game::LoadingOverlayImage> LoadingOverlayImage;

    /// Made when this is first shown.
    engine::Ptr<game::InteractiveManual> InteractiveManual;

    StateEnum CurrentState() const { return currentState; }
    /// Back to the first page, and waiting for an expert.
    void Restart();

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnStep() override;

    static bool HasExpertPressed();
    /// Gives the second screen to the pad on which something was pressed.
    static bool ClaimPad();
    void ChangeState(StateEnum newState);

    StateEnum currentState = StateEnum::Loading;

    BOOST_DESCRIBE_CLASS(SecondScreenInteractiveManual, (engine::Component),
                         (InteractiveManualTemplate, Logo, WaitingForVRInstructions, VRReadyInstructions,
                          LoadingOverlayImage),
                         (), ())
};

}  // namespace game
