#pragma once

#include <boost/describe/enum.hpp>

#include "menus/tutorials/ControlsTutorialText.h"
#include "menus/tutorials/TutorialScreenBase.h"

namespace game {

class HoldableSpawnPoint;
class MainMenu;
class MenuAnimateInBase;
class MotionControlsTutorialText;

/// Teaches the hands: take the bomb, cut a wire, and reset the room from the dossier, which it lends to the hall.
class MotionControlsTutorialScreen : public TutorialScreenBase {
public:
    enum class State { Waiting, GrabBomb, CutWire, ResetRoomAndFinish };
    BOOST_DESCRIBE_NESTED_ENUM(State, Waiting, GrabBomb, CutWire, ResetRoomAndFinish)

    engine::Ptr<MotionControlsTutorialText> TutorialText;
    engine::Ptr<Selectable> Bomb;
    engine::Ptr<game::MainMenu> DossierMenuTemplate;
    engine::Ptr<HoldableSpawnPoint> MenuSpawnPoint;
    float FirstPingDelay = 0.25f;
    engine::Ptr<MenuAnimateInBase> ControlsDiagram;
    engine::Ptr<engine::GameObject> MotionControlStaticCollidersTemplate;
    /// Made when the screen is loaded.
    engine::Ptr<game::MainMenu> MainMenu;

    State CurrentState() const { return currentState; }

    void Load() override;
    void EnterScreenComplete() override;
    void Pause() override;
    void Resume() override;
    void SetupSelection() override;

private:
    void OnStep() override;
    void StartTutorial() override;
    void CreateDossier();
    void SetState(State state);
    bool IsBombInAHand() const;
    void ResetRoom();

    State currentState = State::Waiting;
    bool transitioningAway = false;

    BOOST_DESCRIBE_CLASS(MotionControlsTutorialScreen, (TutorialScreenBase),
                         (TutorialText, Bomb, DossierMenuTemplate, MenuSpawnPoint, FirstPingDelay, ControlsDiagram,
                          MotionControlStaticCollidersTemplate),
                         (), ())
};

/// The sentences of its three steps. A `ChildTransparency` below one, with the marks of its button, fades with it.
class MotionControlsTutorialText : public ControlsTutorialTextBase {
public:
    engine::Ptr<MotionControlsTutorialScreen> Screen;
    engine::Ptr<game::VisualPing> VisualPing;
    engine::Ptr<engine::Text> GrabBombText, CutWireText, ResetRoomAndFinishText;

private:
    void OnCreated() override;
    void OnLateStep() override;

    BOOST_DESCRIBE_CLASS(MotionControlsTutorialText, (ControlsTutorialTextBase),
                         (Screen, VisualPing, GrabBombText, CutWireText, ResetRoomAndFinishText), (), ())
};

}  // namespace game
