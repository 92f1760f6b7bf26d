#include "modules/complicated/VennSnippableWire.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"

namespace game {
namespace {

const engine::Logger vennSnippableWireLog("VennSnippableWire");

}  // namespace

ENGINE_REGISTER(VennSnippableWire);

void VennSnippableWire::OnCreated() {
    RefreshModel();
    RefreshLED();
}

void VennSnippableWire::SetState(VennWireColor newColor, bool ledOn, bool symbolOn) {
    SetColor(newColor);
    SetSymbol(symbolOn);
    SetLED(ledOn);
}

void VennSnippableWire::SetColor(VennWireColor newColor) {
    if (hasColorBeenSet) {
        vennSnippableWireLog.Error(
            "Tried to set venn wire color, but color has already been set (and thus other colors have already been "
            "destroyed).");
        return;
    }
    color = newColor;
    RefreshModel();
}

void VennSnippableWire::SetLED(bool on) {
    isLEDOn = on;
    RefreshLED();
}

void VennSnippableWire::RemoveUnneededColors() {
    if (hasColorBeenSet) {
        vennSnippableWireLog.Error(
            "Tried to remove unused colors from venn wire, but other colors have already been destroyed.");
        return;
    }
    hasColorBeenSet = true;
    for (const Look& look : Looks()) {
        if (look.Color == color) continue;
        engine::Destroy(look.Whole);
        engine::Destroy(look.Snipped);
    }
}

void VennSnippableWire::DestroyAllColors() {
    SetState(VennWireColor::None, false, false);
    RemoveUnneededColors();
}

void VennSnippableWire::Activate() {
    isActivated = true;
    RefreshLED();
}

std::array<VennSnippableWire::Look, 6> VennSnippableWire::Looks() const {
    using enum VennWireColor;
    return {{{Red, WireRed, WireSnippedRed},
             {Blue, WireBlue, WireSnippedBlue},
             {White, WireWhite, WireSnippedWhite},
             {RedBlue, WireRedBlue, WireSnippedRedBlue},
             {RedWhite, WireRedWhite, WireSnippedRedWhite},
             {BlueWhite, WireBlueWhite, WireSnippedBlueWhite}}};
}

void VennSnippableWire::RefreshModel() {
    const VennWireColor shown = color == VennWireColor::None ? VennWireColor::White : color;
    Highlightable* highlight = NeedComponent<Selectable>().Highlight;
    for (const Look& look : Looks()) {
        if (!look.Whole) continue;
        const bool isShown = look.Color == shown;
        look.Whole->SetActive(isShown && !Snipped());
        look.Snipped->SetActive(isShown && Snipped());
        if (isShown && highlight) highlight->Shape = Snipped() ? look.Snipped : look.Whole;
    }
}

void VennSnippableWire::RefreshLED() {
    const bool isLit = isActivated && isLEDOn;
    LEDOn->SetActive(isLit);
    LEDGlow->SetActive(isLit);
    LEDOff->SetActive(!isLit);
}

}  // namespace game
