#include "modules/wiresequence/WireSequenceWire.h"

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Button.h"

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

void WireSequenceWire::SetTouchButton(engine::Button& button) {
    ShowTouchButton(false);
    touchButton = &button;
    LeaveToTouchUI();
}

void WireSequenceWire::ShowTouchButton(bool shown) {
    if (!touchButton) return;
    const bool isOffered = shown && !Snipped();
    touchButton->OnClick.Remove(this);
    if (isOffered) touchButton->OnClick.Add(this, &WireSequenceWire::InteractFromUI);
    touchButton->Owner().SetActive(isOffered);
}

void WireSequenceWire::OnSnipped() {
    ShowTouchButton(false);
    OnSnippedEvent(*this);
}

}  // namespace game
