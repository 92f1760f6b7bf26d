#include "menus/dossier/TextScroller.h"

#include "engine/Engine.h"
#include "engine/text/Text.h"

namespace game {
namespace {

constexpr float STICK_DEAD_ZONE = 0.2f;
constexpr float WINDOW_SOFTNESS = 0.02f;
// Both counted from where the last line leaves the window.
constexpr float RESTART_BEYOND_END = 0.2f;
constexpr float REWIND_BEYOND_END = 0.05f;

}  // namespace

ENGINE_REGISTER(TextScroller);

void TextScroller::Reset() {
    offsetY = MIN_OFFSET;
    currentScrollSpeed = AUTO_SCROLL_SPEED;
    UpdateWindow();
}

void TextScroller::HandleAnalog(InteractiveObject&, float, float vertical) {
    if (std::abs(vertical) > STICK_DEAD_ZONE) {
        currentScrollSpeed = ScrollSpeedInputScale * vertical;
        pauseTimer = PAUSE_TIME;
    } else {
        currentScrollSpeed = pauseTimer > 0 ? 0 : AUTO_SCROLL_SPEED;
    }
}

void TextScroller::OnStep() {
    if (!Text) return;
    offsetY += engine::Time::Delta() * currentScrollSpeed * ScrollSpeedModifier;
    if (pauseTimer > 0) pauseTimer -= engine::Time::Delta();
    // Also when the pad has been put aside for the mouse, and says nothing more.
    if (pauseTimer <= 0) currentScrollSpeed = AUTO_SCROLL_SPEED;

    const float height = Text->Layout().Bounds.Size.y;
    if (offsetY > height + RESTART_BEYOND_END) return Reset();
    if (offsetY < MIN_OFFSET) offsetY = height + REWIND_BEYOND_END;
    UpdateWindow();
}

void TextScroller::UpdateWindow() const {
    Text->ClipsToBox = true;
    Text->ClipSoftness = WINDOW_SOFTNESS;
    Text->Offset.y = offsetY;
}

}  // namespace game
