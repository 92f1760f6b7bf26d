#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace game {

/// Fades the whole view to or from a colour. There are two, and both outlive every scene: one for changes of state
/// and scene, one for while a headset's view settles. A `ScreenFader` draws them.
class ScreenFaderUtil : public engine::Component {
public:
    using Action = std::function<void()>;

    static ScreenFaderUtil& StateChangeFader();
    static ScreenFaderUtil& CosmeticFader();
    /// What both faders together lay over the view; clear when neither is fading.
    static engine::Color OverlayColor();

    engine::Event<void()> OnStartFadeToBlack;

    /// Whether its colour is drawn: during a fade, and after one that holds.
    bool IsFading() const { return isFading; }
    engine::Color CurrentColor() const { return currentColor; }

    // A completion runs two frames after the end at the earliest, or at once when another fade cuts in.
    void FadeToBlack(float duration, bool hold, Action onComplete = {});
    void FlashWhiteFadeToBlack(float duration, bool hold, Action onComplete = {});
    void FadeIn(engine::Color from, float duration, bool hold, Action onComplete = {});
    void Fade(engine::Color from, engine::Color to, float duration, bool hold, Action onComplete);

private:
    engine::Task RunFade(engine::Color from, engine::Color to, float duration, bool hold);

    bool isFading = false;
    engine::Color currentColor = engine::CLEAR;
    Action lastOnComplete;
};

}  // namespace game
