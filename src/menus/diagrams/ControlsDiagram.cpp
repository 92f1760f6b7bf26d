#include "menus/diagrams/ControlsDiagram.h"

#include "engine/Engine.h"
#include "menus/diagrams/NeededControls.h"
#include "menus/widgets/ChildTransparency.h"
#include "platform/objects/TemplateOverride.h"

namespace game {

ENGINE_REGISTER(ControlsDiagramGraphics);
ENGINE_REGISTER(ControlsDiagram);

void ControlsDiagram::TakeDrawing() {
    const engine::GameObject* drawing = GraphicsTemplateOverride->TemplateInstance();
    if (graphics || !drawing) return;
    graphics = drawing->GetComponent<ControlsDiagramGraphics>();
    for (auto* part : drawing->GetComponentsInChildren<ChildTransparency>()) part->SetVisibility(0);
}

// Late, since any frame step may bring another device, whose drawing must not be seen with all its marks.
void ControlsDiagram::OnLateStep() {
    using State = ControlsTutorialScreen::State;
    TakeDrawing();
    if (paused || !graphics) return;

    const State state = Disabled || !Screen ? State::Waiting : Screen->CurrentState();
    const NeededControls needed = NeededControls::In(state);
    Fade(graphics->BaseGraphic, state != State::Waiting);
    Fade(graphics->Select, needed.Select);
    Fade(graphics->ChangeSelection, needed.ChangeSelection);
    Fade(graphics->Deselect, needed.Deselect);
    Fade(graphics->Rotate, needed.Rotate);
}

void ControlsDiagram::Fade(ChildTransparency* part, bool isShown) const {
    if (!part) return;
    const float step = engine::Time::Delta() / (isShown ? FadeInDuration : FadeOutDuration);
    part->SetVisibility(engine::MoveTowards(part->Transparency(), isShown ? 1.0f : 0.0f, step));
}

}  // namespace game
