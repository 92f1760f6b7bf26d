#include "menus/widgets/DelayedFadeIn.h"

#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "flow/visuals/VertexColor.h"

namespace game {

namespace {

// Alpha per second.
constexpr float FADE_IN_SPEED = 1.5f;
constexpr float FADE_OUT_SPEED = 4;

}  // namespace

ENGINE_REGISTER(DelayedFadeIn);

void DelayedFadeIn::OnStep() {
    const float seconds = engine::Time::Delta();
    if (!Visible)
        value = engine::MoveTowards(value, 0, FADE_OUT_SPEED * seconds);
    else if (delayValue < Delay)
        delayValue += seconds;
    else
        value = engine::MoveTowards(value, 1, FADE_IN_SPEED * seconds);
    if (!Visible && value == 0) delayValue = 0;
    Apply();
}

void DelayedFadeIn::Apply() const {
    if (auto* renderer = GetComponent<engine::Renderer>()) renderer->SetEnabled(value > 0);
    if (value <= 0) return;
    if (auto* mesh = GetComponent<VertexColor>())
        mesh->VertColor = engine::WHITE.WithAlpha(value);
    else if (auto* text = GetComponent<engine::Text>())
        text->Colour.A = value;
}

}  // namespace game
