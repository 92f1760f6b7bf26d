#pragma once

#include "menus/screens/ButtonScreen.h"

namespace engine {
class Text;
}

namespace game {

class AnimatedPanel;
class FadeOnOff;

/// The overview: a few panels that tell how the game works. At its end it decides which screen follows.
class LearnMoreScreen : public ButtonScreen {
public:
    enum class State { FirstShowing, VerificationScreenLearnMore, FromSetupRoom };

    engine::Ptr<engine::Text> NextButtonText;
    engine::Ptr<Selectable> NextButton;

    /// Why it is shown.
    State CurrentState() const { return currentState; }
    void SetCurrentState(State state);
    /// Records the overview as watched and goes on. Only the first call counts.
    void Finish();

protected:
    void OnCreated() override;

    virtual void SetupButtons() = 0;
    /// Brings the buttons in line with the state and the panel that is shown.
    virtual void ConfigureButtons() = 0;

private:
    void ContinueFirstRun();

    State currentState = State::VerificationScreenLearnMore;
    bool hasFinished = false;

    BOOST_DESCRIBE_CLASS(LearnMoreScreen, (ButtonScreen), (NextButtonText, NextButton), (), ())
};

/// On a flat screen the panels stand on a wheel, which two buttons turn.
class LearnMoreScreenNonVR : public LearnMoreScreen {
public:
    using Panels = std::vector<engine::Ptr<AnimatedPanel>>;

    engine::Ptr<FadeOnOff> PreviousButton;
    Panels PanelsCleverHiding;  ///< for a screen that can't be turned away from the experts
    Panels PanelsTablet;
    engine::Ptr<engine::Text> ExpertsText;  ///< names the booklet's Share, which not every place offers
    engine::Ptr<engine::GameObject> PanelRotateBase;
    float PanelRotateStepSize = 60;  ///< degrees
    float PreviousPanelOpacity = 0.75f;

    const Panels& PlatformPanels() const;

    void EnterScreen(Action onComplete) override;
    void Pause() override;
    void Resume() override;
    void Cleanup() override;

private:
    void OnCreated() override;
    void SetupButtons() override;
    void ConfigureButtons() override;

    void Turn(int panels);
    void UpdatePanelVisuals() const;
    Selectable& Previous() const;

    int currentPanel = 0;

    BOOST_DESCRIBE_CLASS(LearnMoreScreenNonVR, (LearnMoreScreen),
                         (PreviousButton, PanelsCleverHiding, PanelsTablet, ExpertsText, PanelRotateBase,
                          PanelRotateStepSize, PreviousPanelOpacity),
                         (), ())
};

/// In a headset all panels stand round the player at once.
class LearnMoreScreenVR : public LearnMoreScreen {
public:
    std::vector<engine::Ptr<engine::GameObject>> Panels;

private:
    void OnCreated() override;
    void SetupButtons() override;
    void ConfigureButtons() override;

    BOOST_DESCRIBE_CLASS(LearnMoreScreenVR, (LearnMoreScreen), (Panels), (), ())
};

}  // namespace game
