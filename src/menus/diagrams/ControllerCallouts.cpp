#include "menus/diagrams/ControllerCallouts.h"

#include "engine/Engine.h"
#include "flow/visuals/PulsingEmissive.h"
#include "menus/diagrams/NeededControls.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(DaydreamCallouts);
ENGINE_REGISTER(TrackedControllerHighlights);

void ControllerCallouts::SetScreen(ControlsTutorialScreen* value) {
    if (value != screen) Reset();
    screen = value;
}

ControllerCallouts::State ControllerCallouts::FollowedState() const {
    return screen && !Disabled ? screen->CurrentState() : State::Waiting;
}

void DaydreamCallouts::OnStep() {
    const NeededControls needed = NeededControls::In(FollowedState());
    if (TouchPadClick) TouchPadClick->SetActive(needed.Select);
    if (AppButton) AppButton->SetActive(needed.Deselect);
    if (TouchPadSwipe) TouchPadSwipe->SetActive(needed.Rotate);
}

PulsingEmissive& TrackedControllerHighlights::SelectButton() const {
    return AbstractPlatformUtil::Instance().SwapControllerDiagramButtons() ? *CircleButton : *CrossButton;
}

PulsingEmissive& TrackedControllerHighlights::DeselectButton() const {
    return AbstractPlatformUtil::Instance().SwapControllerDiagramButtons() ? *CrossButton : *CircleButton;
}

void TrackedControllerHighlights::OnStep() {
    if (!Screen()) return StopPulses();
    if (paused) return;
    if (std::exchange(currentState, FollowedState()) != FollowedState())
        for (PulsingEmissive* button : AllButtons()) button->Sync();

    const NeededControls needed = NeededControls::In(currentState);
    SelectButton().SetPulsing(needed.Select);
    ChangeSel->SetPulsing(needed.ChangeSelection);
    DeselectButton().SetPulsing(needed.Deselect);
    Rotate->SetPulsing(needed.Rotate);
    for (PulsingEmissive* shoulder : {L1, L2, R1, R2}) shoulder->SetPulsing(currentState == State::Inspect);
}

void TrackedControllerHighlights::Reset() {
    Disabled = paused = false;
    currentState = State::Waiting;
    StopPulses();
}

std::array<PulsingEmissive*, 8> TrackedControllerHighlights::AllButtons() const {
    return {CrossButton, CircleButton, Rotate, ChangeSel, L1, L2, R1, R2};
}

void TrackedControllerHighlights::StopPulses() const {
    for (PulsingEmissive* button : AllButtons()) button->SetPulsing(false);
}

}  // namespace game
