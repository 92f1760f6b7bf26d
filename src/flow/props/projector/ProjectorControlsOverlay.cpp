#include "flow/props/projector/ProjectorControlsOverlay.h"

#include "engine/Engine.h"
#include "menus/widgets/DelayedFadeIn.h"

namespace game {
namespace {

void ShowHints(const ProjectorControlsOverlay::Hints& hints, bool visible, float delay) {
    for (const auto& hint : hints) {
        hint->Visible = visible;
        if (visible) hint->Delay = delay;
    }
}

}  // namespace

ENGINE_REGISTER(ProjectorControlsOverlay);

void ProjectorControlsOverlay::SetState(OverlayState newState) {
    state = newState;
    const bool startsLate = state == OverlayState::SelectToStartExtraDelay;
    ShowHints(SelectToStart, startsLate || state == OverlayState::SelectToStart,
              startsLate ? SelectToStartExtraDelay : SelectToStartDelay);
    ShowHints(DeselectToEnd, state == OverlayState::DeselectToEnd, DeselectToEndDelay);
    ShowHints(NextSlide, state == OverlayState::NextSlide, NextSlideDelay);
    ShowHints(ChangeSelection, state == OverlayState::ChangeSelection, ChangeSelectionDelay);
}

}  // namespace game
