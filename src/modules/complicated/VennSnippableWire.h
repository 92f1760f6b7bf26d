#pragma once

#include "modules/parts/AbstractWire.h"
#include "rules/sets/VennWireRuleSet.h"

namespace game {

/// One place of the complicated wires: a wire of one colour or two, with its lamp above and its star below.
class VennSnippableWire : public AbstractWire {
public:
    using Model = engine::Ptr<engine::GameObject>;

    Model WireRed, WireBlue, WireWhite, WireRedBlue, WireRedWhite, WireBlueWhite;
    Model WireSnippedRed, WireSnippedBlue, WireSnippedWhite, WireSnippedRedBlue, WireSnippedRedWhite,
        WireSnippedBlueWhite;
    Model LEDOn, LEDOff, LEDGlow;
    Model SymbolText;

    VennWireColor Color() const { return color; }
    bool HasSymbol() const { return SymbolText->IsActiveSelf(); }
    /// Also while the lamp waits for `Activate`.
    bool IsLEDOn() const { return isLEDOn; }
    VennWireFacts Facts() const { return {WireIndex, color, HasSymbol(), isLEDOn}; }

    void SetState(VennWireColor newColor, bool ledOn, bool symbolOn);
    /// Refused after `RemoveUnneededColors`.
    void SetColor(VennWireColor newColor);
    void SetSymbol(bool on) { SymbolText->SetActive(on); }
    void SetLED(bool on);
    /// Destroys the models of all other colours.
    void RemoveUnneededColors();
    void DestroyAllColors();
    /// Lets the lamp shine.
    void Activate();
    void RefreshModel() override;

private:
    struct Look {
        VennWireColor Color;
        engine::GameObject* Whole;
        engine::GameObject* Snipped;
    };

    void OnCreated() override;

    std::array<Look, 6> Looks() const;
    void RefreshLED();

    VennWireColor color = VennWireColor::None;
    bool isLEDOn = false;
    bool isActivated = false;
    bool hasColorBeenSet = false;

    BOOST_DESCRIBE_CLASS(VennSnippableWire, (AbstractWire),
                         (WireRed, WireBlue, WireWhite, WireRedBlue, WireRedWhite, WireBlueWhite, WireSnippedRed,
                          WireSnippedBlue, WireSnippedWhite, WireSnippedRedBlue, WireSnippedRedWhite,
                          WireSnippedBlueWhite, LEDOn, LEDOff, LEDGlow, SymbolText),
                         (), ())
};

}  // namespace game
