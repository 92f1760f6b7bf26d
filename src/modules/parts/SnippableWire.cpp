#include "modules/parts/SnippableWire.h"

#include "engine/Engine.h"
#include "input/QvInputManager.h"

namespace game {
namespace {

const engine::Logger snippableWireLog("SnippableWire");

constexpr int COLOR_COUNT = 5;

}  // namespace

ENGINE_REGISTER(SnippableWire);

void SnippableWire::OnCreated() {
    if (QvInputManager::CurrentControlType() == ControlType::Touch) LeaveToTouchUI();
}

void SnippableWire::SetRandomColor() {
    const int number = static_cast<int>(engine::Random::Logic().Value() * COLOR_COUNT);
    SetColor(static_cast<WireColor>(std::min(number, COLOR_COUNT - 1)));
}

void SnippableWire::SetColor(WireColor newColor) {
    if (hasColorBeenSet) {
        snippableWireLog.Error(
            "Tried to set wire color, but color has already been set (and thus other colors have already been "
            "destroyed).");
        return;
    }
    color = newColor;
    hasColorBeenSet = true;
    const std::string material(engine::NameOf(color));
    WholeModel->SetMaterial(material);
    SnippedModel->SetMaterial(material);
    RefreshModel();
}

void SnippableWire::RefreshModel() {
    WholeModel->Owner().SetActive(!Snipped());
    SnippedModel->Owner().SetActive(Snipped());
}

}  // namespace game
