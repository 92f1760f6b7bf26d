#include "menus/tutorials/ControlsTutorialText.h"

#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "input/VisualPing.h"
#include "menus/tutorials/ControlsTutorialScreen.h"
#include "menus/tutorials/TouchControlsTutorialScreen.h"

namespace game {

ENGINE_REGISTER(ControlsTutorialText);
ENGINE_REGISTER(TouchControlsTutorialText);

void ControlsTutorialTextBase::FadeInText(engine::Text& text) const {
    if (text.Colour.A < 1)
        SetTextTransparency(text, std::min(text.Colour.A + engine::Time::Delta() / TextFadeInDuration, 1.0f));
}

void ControlsTutorialTextBase::FadeOutText(engine::Text& text) const {
    if (text.Colour.A > 0)
        SetTextTransparency(text, std::max(text.Colour.A - engine::Time::Delta() / TextFadeOutDuration, 0.0f));
}

void ControlsTutorialTextBase::SetTextTransparency(engine::Text& text, float transparency) {
    text.Owner().SetActive(transparency > 0);
    text.Colour.A = transparency;
}

template <class State>
auto TwoBombTutorialText::TextsIn(State state) const {
    return std::to_array<std::pair<engine::Text*, bool>>({
        {SelectBombText, state == State::SelectBomb},
        {CutWireText, state == State::CutWire || state == State::PlacingNewBomb},
        {SelectNewBombText, state == State::SelectNewBombA || state == State::SelectNewBombB},
        {SelectNewBombAText, state == State::SelectNewBombA},
        {SelectNewBombBText, state == State::SelectNewBombB},
        {PressButtonText, state == State::PressButton},
        {PressButtonDeselectWiresText, state == State::PressButtonDeselectWires},
        {RotateText, state == State::Rotate},
        {DeselectAndFinishText, state == State::DeselectAndFinish},
    });
}

void TwoBombTutorialText::OnCreated() {
    for (const auto& [text, isShown] : TextsIn(ControlsTutorialScreen::State::Waiting)) SetTextInvisible(*text);
}

template <class State>
void TwoBombTutorialText::Follow(State state) const {
    if (paused) return;
    for (const auto& [text, isShown] : TextsIn(state)) {
        if (isShown)
            FadeInText(*text);
        else
            FadeOutText(*text);
    }
}

void ControlsTutorialText::OnLateStep() {
    if (Screen) Follow(Screen->CurrentState());
}

void TouchControlsTutorialText::OnLateStep() {
    if (Screen) Follow(Screen->CurrentState());
}

}  // namespace game
