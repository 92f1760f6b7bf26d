#pragma once

#include "menus/tutorials/TutorialScreenBase.h"

namespace game {

class FloatingHoldable;
class HoldableTarget;

/// The lessons on two practice bombs, which the tutorials for touch and for buttons put in an order of their own. What
/// is asked for with a `When...` is reported for as long as the screen lives.
class TwoBombTutorialScreen : public TutorialScreenBase {
public:
    engine::Ptr<Selectable> Bomb1;  ///< has wires
    engine::Ptr<Selectable> Bomb2;  ///< has a button and wires; inactive until it is placed
    engine::Ptr<Selectable> Bomb2WireModule;
    /// Where the first bomb rests, and where it floats, once the second has come.
    engine::Ptr<engine::GameObject> Bomb1PlacementAnchor;
    engine::Ptr<HoldableTarget> Bomb1HoldableTarget;
    float RotateAngleThreshold = 45;  ///< degrees

    void Load() override;
    void EnterScreenComplete() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnStep() override;

    /// Gives up the input, and shows the closing screen a moment later. False while paused, or a second time.
    virtual bool Finish();
    virtual void ShowClosingScreen();

    static FloatingHoldable& HoldableOf(const Selectable& bomb);

    void WhenInteractedWith(Selectable& node, Action action);
    void WhenLetGo(Action action);
    void WhenButtonIsReleased(Action action);
    void WhenWireModuleIsLeft(Action action);
    /// The action waits out a pause, and is told whether the player has put the first bomb down by then.
    void PlaceSecondBomb(std::function<void(bool isHandFree)> onPlaced);
    void MoveFirstBombsTarget() const;
    /// Reports once, when a held bomb has been turned far enough, and not only up or down.
    void WatchRotation(Action onRotated);

private:
    /// Since when, and on what, a turn is measured.
    struct Turn {
        Action OnRotated;
        engine::Ptr<FloatingHoldable> Holdable;
        engine::Vec3 InitialTilt;
        bool HasRotatedHorizontal = false;
    };

    void OnRotation(engine::Vec3 tilt);

    engine::Event<void()> onLetGoOfAllObjects;
    bool wasHolding = false;
    Action finishPlacing;  ///< set once the second bomb has arrived
    std::optional<Turn> turn;
    bool transitioningAway = false;

    BOOST_DESCRIBE_CLASS(TwoBombTutorialScreen, (TutorialScreenBase),
                         (Bomb1, Bomb2, Bomb2WireModule, Bomb1PlacementAnchor, Bomb1HoldableTarget,
                          RotateAngleThreshold),
                         (), ())
};

}  // namespace game
