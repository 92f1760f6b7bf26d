#include "modules/wires/WireSetButton.h"

#include "engine/Engine.h"
#include "engine/ui/Button.h"
#include "input/UIFollowWorldSpace.h"

namespace game {

ENGINE_REGISTER(WireSetButton);

void WireSetButton::OnCreated() {
    follow = &Owner().GetOrAddComponent<UIFollowWorldSpace>();
    GetComponent<engine::Button>()->OnClick.Add(this, &WireSetButton::OnClick);
}

void WireSetButton::Configure(SnippableWire* newWire) {
    wire = newWire;
    if (wire) wire->SetTouchButton(*GetComponent<engine::Button>());
    follow->TransformToFollow = wire ? wire->TouchUIAnchor.Get() : nullptr;
    RefreshState();
}

void WireSetButton::RefreshState() {
    if (!wire || !wire->Owner().IsActiveSelf() || wire->Snipped()) Owner().SetActive(false);
}

void WireSetButton::OnClick() {
    if (wire) wire->InteractFromUI();
    RefreshState();
}

}  // namespace game
