#include "flow/visuals/FlashAndFadeVertAlpha.h"

#include "engine/Engine.h"
#include "flow/visuals/VertexColor.h"

namespace game {

ENGINE_REGISTER(FlashAndFadeVertAlpha);

void FlashAndFadeVertAlpha::OnCreated() {
    // One that was authored hidden is only created by its first flash.
    if (!currentAnim.IsRunning()) Owner().SetActive(false);
}

void FlashAndFadeVertAlpha::Flash() {
    SetOpacity(0);
    Fade(0, 1, FadeInTime).Then([this] { Fade(1, 0, FadeOutTime).After(HoldTime).Then([this] { Cancel(); }); });
    Owner().SetActive(true);
}

engine::Tween FlashAndFadeVertAlpha::Fade(float from, float to, float seconds) {
    currentAnim.Cancel();
    currentAnim = engine::Tween::Value(*this, from, to, seconds, [this](float opacity) {
        if (!paused) SetOpacity(opacity);
    });
    return currentAnim;
}

void FlashAndFadeVertAlpha::Pause() {
    paused = true;
    currentAnim.Pause();
}

void FlashAndFadeVertAlpha::Resume() {
    paused = false;
    currentAnim.Resume();
}

void FlashAndFadeVertAlpha::Cancel() {
    currentAnim.Cancel();
    Owner().SetActive(false);
}

void FlashAndFadeVertAlpha::SetOpacity(float opacity) {
    NeedComponent<VertexColor>().VertColor.A = opacity;
}

}  // namespace game
