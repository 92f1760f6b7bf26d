#pragma once

#include "engine/scene/Component.h"
#include "engine/time/Tween.h"

namespace game {

/// A hidden object that appears on request, stays for a while and fades away, through its `VertexColor`.
class FlashAndFadeVertAlpha : public engine::Component {
public:
    float FadeInTime = 0.25f;
    float HoldTime = 2;
    float FadeOutTime = 2;

    /// Begins anew, also in the middle of a fade.
    void Flash();
    void Pause();
    void Resume();
    void Cancel();
    void SetOpacity(float opacity);

private:
    void OnCreated() override;
    engine::Tween Fade(float from, float to, float seconds);

    engine::Tween currentAnim;
    bool paused = false;

    BOOST_DESCRIBE_CLASS(FlashAndFadeVertAlpha, (engine::Component), (FadeInTime, HoldTime, FadeOutTime), (), ())
};

}  // namespace game
