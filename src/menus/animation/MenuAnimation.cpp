#include "menus/animation/MenuAnimation.h"

#include <utility>

#include "engine/log/Logger.h"

namespace game {

namespace {

const engine::Logger menuAnimationLog("MenuAnimation");

}  // namespace

void MenuAnimation::Owe(Action onComplete) {
    if (completeHandler) menuAnimationLog.Error("onComplete was not null! This is bad!");
    completeHandler = std::move(onComplete);
}

void MenuAnimation::Run(float delay, float seconds) {
    tween.Cancel();
    tween = Begin(seconds).After(delay).Eased(TweenType).Then([this] { TweenCompleted(); });
    if (!tween.IsRunning()) TweenCompleted();
}

void MenuAnimation::CancelAndComplete() {
    tween.Cancel();
    TweenCompleted();
}

void MenuAnimation::TweenCompleted() {
    // Taken first, since it may start this animation again.
    if (const Action owed = std::exchange(completeHandler, {})) owed();
}

void MenuAnimateInBase::AnimateIn(Action onComplete) {
    Owe(WaitForComplete ? onComplete : Action());
    if (!WaitForComplete && onComplete) onComplete();
    Run(InDelay, InDuration);
}

void MenuAnimateOutBase::AnimateOut(Action onComplete) {
    Owe(std::move(onComplete));
    Run(OutDelay, OutDuration);
}

}  // namespace game
