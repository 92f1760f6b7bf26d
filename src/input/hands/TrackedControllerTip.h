#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Animator;
class Renderer;
}  // namespace engine

namespace game {

class LaserPointer;
class QvTrackedController;

/// The end of a hand: a small ball that shows what it touches, or in a menu a laser.
class TrackedControllerTip : public engine::Component {
public:
    enum class TipModeEnum { Sphere, Laser };
    enum class TipStateEnum { Idle, Holdable, Selectable, Interactive, Hidden };

    engine::Ptr<engine::Renderer> TipRenderer;  ///< with a `Highlightable` beside it
    engine::Ptr<game::LaserPointer> LaserPointer;
    engine::Ptr<QvTrackedController> TrackedController;
    engine::Ptr<engine::Animator> Animator;

    TipModeEnum TipMode() const { return tipMode; }
    void SetTipMode(TipModeEnum mode);
    TipStateEnum TipState() const { return currentTipState; }
    /// A laser has no states.
    void ChangeTipState(TipStateEnum state);

private:
    void OnEnabled() override { Show(); }
    void OnStep() override { ShowLaser(); }
    void Show() const;
    void ShowLaser() const;

    TipModeEnum tipMode = TipModeEnum::Sphere;
    TipStateEnum currentTipState = TipStateEnum::Hidden;

    BOOST_DESCRIBE_CLASS(TrackedControllerTip, (engine::Component),
                         (TipRenderer, LaserPointer, TrackedController, Animator), (), ())
};

}  // namespace game
