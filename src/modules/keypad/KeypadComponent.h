#pragma once

#include "core/BombComponent.h"
#include "modules/parts/KeypadButton.h"
#include "rules/sets/KeypadRuleSet.h"

namespace game {

/// The keypad: four glyphs out of one column of the manual, to be pressed in that column's order.
class KeypadComponent : public BombComponent, public IButtonParent {
public:
    /// The value of each is its glyph, and its `SymbolImage` has a `KeypadGlyph`.
    std::vector<engine::Ptr<KeypadButton>> buttons;
    engine::Color SymbolColor = engine::WHITE;

    /// The column that the glyphs come from.
    int pListIndex() const { return column; }
    /// The buttons as the rules read them.
    std::vector<KeypadButtonFacts> ButtonFacts() const;

    bool ButtonDown(int index) override;
    bool IsLocked() const override { return HasBombDetonated(); }
    std::string DescribePuzzle() const override;

private:
    void OnCreated() override;

    int column = 0;

    BOOST_DESCRIBE_CLASS(KeypadComponent, (BombComponent), (buttons, SymbolColor), (), ())
};

}  // namespace game
