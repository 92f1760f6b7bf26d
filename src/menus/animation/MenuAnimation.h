#pragma once

#include "engine/time/Tween.h"

namespace game {

/// What the animations with which screens enter and leave have in common: one tween, and a callback that is owed
/// until the tween ends or is cancelled.
class MenuAnimation : public engine::Component {
public:
    using Action = std::function<void()>;

    engine::Ease TweenType = engine::Ease::Linear;

    void Pause() { tween.Pause(); }
    void Resume() { tween.Resume(); }
    /// Stops it where it is, and runs the callback at once.
    void CancelAndComplete();

protected:
    /// Puts the object where the animation begins, and makes its tween; an empty one when there is nothing to do.
    virtual engine::Tween Begin(float seconds) = 0;

    void Owe(Action onComplete);
    void Run(float delay, float seconds);

private:
    void TweenCompleted();

    engine::Tween tween;
    Action completeHandler;

    BOOST_DESCRIBE_CLASS(MenuAnimation, (engine::Component), (TweenType), (), ())
};

class MenuAnimateInBase : public MenuAnimation {
public:
    bool WaitForComplete = true;  ///< off, the callback runs before the animation does
    float InDelay = 0;
    float InDuration = 0.5f;

    void AnimateIn(Action onComplete = {});
    void TestAnimateIn() { AnimateIn(); }

    BOOST_DESCRIBE_CLASS(MenuAnimateInBase, (MenuAnimation), (WaitForComplete, InDelay, InDuration, TestAnimateIn), (),
                         ())
};

class MenuAnimateOutBase : public MenuAnimation {
public:
    float OutDelay = 0;
    float OutDuration = 0.5f;

    void AnimateOut(Action onComplete = {});
    void TestAnimateOut() { AnimateOut(); }

    BOOST_DESCRIBE_CLASS(MenuAnimateOutBase, (MenuAnimation), (OutDelay, OutDuration, TestAnimateOut), (), ())
};

}  // namespace game
