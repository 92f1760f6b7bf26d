#include "modules/parts/AbstractWire.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "input/UIFollowWorldSpace.h"
#include "modules/parts/Punch.h"

namespace game {

ENGINE_REGISTER(AbstractWire);

void AbstractWire::TakePlace(const engine::GameObject& module, int index) {
    WireIndex = index;
    auto& own = NeedComponent<Selectable>();
    own.Parent = &module.NeedComponent<Selectable>();
    own.Parent->Children.at(index) = &own;
}

void AbstractWire::SetSnipped(bool isSnipped) {
    if (snipped == isSnipped) return;
    snipped = isSnipped;
    if (!snipped) return;
    ShowTouchButton(false);
    if (ParentComponent) ParentComponent->WireSnipped(WireIndex);
    OnSnipped();
}

void AbstractWire::Interact() {
    if (!onlyInteractFromUI) Cut();
}

void AbstractWire::InteractFromUI() {
    if (IsEnabled()) Cut();  // not after the defusal
}

void AbstractWire::Cut() {
    InteractiveObject::Interact();
    if (!Interactive || snipped) return;

    SetSnipped(true);
    RefreshModel();
    // An outline that shows moves over to the cut model.
    if (const auto* selectable = GetComponent<Selectable>();
        selectable && selectable->Highlight && selectable->Highlight->IsOn())
        selectable->Highlight->On(Highlightable::HighlightTypeEnum::Interaction);
    Punch(Owner(), HapticType::WireSnip);
    engine::Audio::PlayFollowing("snip", Owner());
    InvokeOnInteractComplete();
}

void AbstractWire::SetTouchButton(engine::Button& button) {
    ShowTouchButton(false);
    touchButton = &button;
    LeaveToTouchUI();
    if (Owner().IsActiveInHierarchy()) ShowTouchButton(true);
}

void AbstractWire::ShowTouchButton(bool shown) {
    if (!touchButton) return;
    const bool isOffered = shown && !snipped;
    touchButton->OnClick.Remove(this);
    touchButton->Owner().SetActive(isOffered);
    if (!isOffered) return;
    touchButton->OnClick.Add(this, &AbstractWire::InteractFromUI);
    touchButton->Owner().GetOrAddComponent<UIFollowWorldSpace>().TransformToFollow = TouchUIAnchor;
}

void AbstractWire::LeaveToTouchUI() {
    onlyInteractFromUI = true;
    auto* selectable = GetComponent<Selectable>();
    if (!selectable) return;
    selectable->SetEnabled(false);
    selectable->Highlight = nullptr;
}

}  // namespace game
