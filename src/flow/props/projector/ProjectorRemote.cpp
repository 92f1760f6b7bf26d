#include "flow/props/projector/ProjectorRemote.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "flow/props/projector/ProjectorControlsOverlay.h"
#include "flow/props/projector/SlideProjector.h"

namespace game {

ENGINE_REGISTER(ProjectorRemote);

void ProjectorRemote::OnCreated() {
    Selectable& node = NeedComponent<Selectable>();
    node.OnSelect.Add(this, &ProjectorRemote::ShowOverlay);
    node.OnDeselect.Add(this, &ProjectorRemote::HideOverlay);
    node.OnInteract.Add(this, &ProjectorRemote::StartShow);
    for (Selectable* child : node.Children)
        if (child) child->OnCancel.Add(this, &ProjectorRemote::EndShow);

    NextButton->OnInteract.Add(this, &ProjectorRemote::NextSlide);
    if (auto* button = NextButton->GetComponent<InteractiveObject>())
        button->OnHandleDirection.Add(this, &ProjectorRemote::HandleButtonDirection);
}

void ProjectorRemote::OnStarted() {
    const Selectable& node = NeedComponent<Selectable>();
    if (!node.Parent) return;
    for (Selectable* sibling : node.Parent->Children)
        if (sibling && sibling != &node) sibling->OnInteract.Add(this, &ProjectorRemote::HideChangeSelectionHint);
}

void ProjectorRemote::ShowOverlay() {
    using enum ProjectorControlsOverlay::OverlayState;
    ProjectorControlsOverlay& overlay = *Projector->ControlsOverlay;
    if (overlay.State() == ChangeSelection) return;
    const auto start = DelayOverlay ? SelectToStartExtraDelay : SelectToStart;
    overlay.SetState(ShowChangeSelectionNext ? ChangeSelection : start);
    ShowChangeSelectionNext = DelayOverlay = false;
}

void ProjectorRemote::HideOverlay(const Selectable* newSelectable) {
    using enum ProjectorControlsOverlay::OverlayState;
    if (newSelectable && newSelectable->Parent.Get() == GetComponent<Selectable>()) return;
    if (Projector->ControlsOverlay->State() != ChangeSelection) Projector->ControlsOverlay->SetState(None);
}

bool ProjectorRemote::HideChangeSelectionHint() {
    using enum ProjectorControlsOverlay::OverlayState;
    if (Projector->ControlsOverlay->State() == ChangeSelection) Projector->ControlsOverlay->SetState(None);
    return true;
}

bool ProjectorRemote::StartShow() {
    Projector->TurnOn();
    return true;
}

bool ProjectorRemote::EndShow() {
    DelayOverlay = true;
    Projector->TurnOff();
    return true;
}

bool ProjectorRemote::NextSlide() {
    Projector->Next();
    return true;
}

bool ProjectorRemote::HandleButtonDirection(InteractiveObject&, Direction direction) {
    HandleDirection(direction);
    if (direction == Direction::Right) NextButton->HandleInteract();
    if (direction == Direction::Left) Projector->Previous();
    return true;
}

}  // namespace game
