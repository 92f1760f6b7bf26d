#include "modules/wiresequence/WireSequenceWire.h"

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Button.h"
#include "input/UIFollowWorldSpace.h"

namespace game {

ENGINE_REGISTER(WireSequenceWire);

void WireSequenceWire::SetColor(WireColor newColor) {
    color = newColor;
    for (auto* model : GetComponentsInChildren<engine::MeshRenderer>(engine::Search::WithInactive))
        model->SetMaterial(std::string(engine::NameOf(color)));
}

void WireSequenceWire::RefreshModel() {
    UnsnippedModel->SetActive(!Snipped());
    SnippedModel->SetActive(Snipped());
}

engine::Button* WireSequenceWire::TouchButton() const {
    return touchButton;
}

void WireSequenceWire::SetTouchButton(engine::Button& button) {
    ShowTouchButton(false);
    touchButton = &button;
    LeaveToTouchUI();
}

void WireSequenceWire::ShowTouchButton(bool shown) {
    if (!touchButton) return;
    const bool isOffered = shown && !Snipped();
    touchButton->OnClick.Remove(this);
    touchButton->Owner().SetActive(isOffered);
    if (!isOffered) return;
    touchButton->OnClick.Add(this, &WireSequenceWire::InteractFromUI);
    if (auto* follow = touchButton->GetComponent<UIFollowWorldSpace>()) follow->TransformToFollow = TouchUIAnchor;
}

void WireSequenceWire::OnSnipped() {
    ShowTouchButton(false);
    OnSnippedEvent(*this);
}

}  // namespace game
