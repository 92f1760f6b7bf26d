#pragma once

#include "modules/button/HoldTimer.h"
#include "modules/parts/PressableButton.h"

namespace game {

/// The big button of the controls tutorial: red, saying "press". Its strip stays dark and no release is judged.
class TutorialButtonComponent : public engine::Component, public PressableButton::IParent {
public:
    engine::Ptr<PressableButton> button;
    engine::Event<void()> OnReleaseAction;

    bool IsHolding() const { return hold.IsHolding(); }

    void OnHold() override { hold.Press(Owner()); }
    void OnRelease() override;

private:
    void OnStarted() override;
    void OnStep() override { hold.Step(); }

    HoldTimer hold;

    BOOST_DESCRIBE_CLASS(TutorialButtonComponent, (engine::Component), (button), (), ())
};

}  // namespace game
