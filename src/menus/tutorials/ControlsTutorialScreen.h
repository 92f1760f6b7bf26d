#pragma once

#include "menus/tutorials/TutorialSteps.h"

namespace game {

class ControllerCallouts;
class ControlsDiagram;
class ControlsTutorialText;

enum class ControlsTutorialState {
    Waiting,
    SelectBomb,
    CutWire,
    PlacingNewBomb,
    SelectNewBombA,  ///< the first bomb is still held
    SelectNewBombB,
    PressButton,
    PressButtonDeselectWires,  ///< the player has wandered into the wires
    Rotate,
    Inspect,  ///< never entered
    DeselectAndFinish,
};

/// Teaches mouse, gamepad, gaze and remote, a step at a time. Its texts, diagrams and callouts follow `CurrentState`.
/// The menu hotkey brings the dossier in between.
class ControlsTutorialScreen : public TutorialSteps<ControlsTutorialState> {
public:
    engine::Ptr<ControlsTutorialText> TutorialText;  ///< in a headset
    engine::Ptr<ControlsTutorialText> TutorialTextNonVR;
    engine::Ptr<ControlsDiagram> DiagramFront;    ///< for the first step
    engine::Ptr<ControlsDiagram> DiagramRotated;  ///< for all later ones
    float FirstPingDelay = 0.25f;

    ControlsTutorialScreen();

    void EnterScreenComplete() override;
    void Pause() override;
    void Resume() override;

private:
    void OnStep() override;
    void StartTutorial() override;
    void ShowClosingScreen() override;
    void OnStateEntered(State state) override;

    void OpenDossier();
    /// Takes the held bomb out of the player's hand and leaves it floating. Answers the action that gives it back.
    static Action ParkHeldBomb();

    engine::Ptr<ControllerCallouts> callouts;

    BOOST_DESCRIBE_CLASS(ControlsTutorialScreen, (TwoBombTutorialScreen),
                         (TutorialText, TutorialTextNonVR, DiagramFront, DiagramRotated, FirstPingDelay), (), ())
};

}  // namespace game
