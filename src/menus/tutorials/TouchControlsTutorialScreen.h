#pragma once

#include <boost/describe/enum.hpp>

#include "menus/tutorials/TutorialSteps.h"

namespace game {

class BackUI;
class BombRotationUI;
class TouchControlsTutorialText;

enum class TouchControlsTutorialState {
    Waiting,
    SelectBomb,
    CutWire,
    PlacingNewBomb,
    SelectNewBombA,  ///< the first bomb is still held
    SelectNewBombB,
    Rotate,
    PressButton,
    PressButtonDeselectWires,  ///< the player has wandered into the wires
    DeselectAndFinish,
};
BOOST_DESCRIBE_ENUM(TouchControlsTutorialState, Waiting, SelectBomb, CutWire, PlacingNewBomb, SelectNewBombA,
                    SelectNewBombB, Rotate, PressButton, PressButtonDeselectWires, DeselectAndFinish)

/// Teaches the touch screen, with the back button and the arrows that a round has. The second bomb is turned before
/// its button is pressed, since that lies on its rear.
class TouchControlsTutorialScreen : public TutorialSteps<TouchControlsTutorialState> {
public:
    engine::Ptr<TouchControlsTutorialText> TutorialTextNonVR;
    engine::Ptr<BombRotationUI> BombRotationUITemplate;
    engine::Ptr<BackUI> BackUITemplate;

    TouchControlsTutorialScreen();

    void Load() override;
    void Pause() override;
    void Resume() override;

private:
    void OnDestroyed() override;
    bool Finish() override;
    void OnStateEntered(State state) override;

    void SpawnUI();
    void ListenToFloatingHoldables();
    void SetBomb1Held(bool isHeld);
    void SetBomb2Focus(bool isHeld, bool isWhole);
    engine::Task DelayShowUI();
    void UpdateBombRotationUIVisibility() const;

    engine::Ptr<BombRotationUI> rotationUI;
    engine::Ptr<BackUI> backUI;
    bool focusedOnFullBomb = false;
    bool wasBomb1LetGo = false;
    engine::TaskHandle delayRotationUI;

    BOOST_DESCRIBE_CLASS(TouchControlsTutorialScreen, (TwoBombTutorialScreen),
                         (TutorialTextNonVR, BombRotationUITemplate, BackUITemplate), (), ())
};

}  // namespace game
