#include "core/BombComponent.h"
#include "engine/Engine.h"
#include "modules/parts/KeypadButton.h"
#include "rules/sets/SymbolPool.h"

namespace game {

/// A keypad that shows the next glyphs of the whole pool at every press, and is never solved.
class TestKeypad : public BombComponent, public IButtonParent {
public:
    std::vector<engine::Ptr<KeypadButton>> buttons;

    bool ButtonDown(int) override {
        ShowNextSymbols();
        return false;
    }
    bool IsLocked() const override { return HasBombDetonated(); }

private:
    void OnStarted() override {
        KeypadButton::JoinAll(buttons, *this);
        ShowNextSymbols();
    }

    void ShowNextSymbols() {
        const auto& symbols = SymbolPool::Symbols;
        for (const KeypadButton* button : buttons)
            button->Text->Content = symbolIndex < symbols.size() ? symbols[symbolIndex++] : "";
        if (symbolIndex == symbols.size()) symbolIndex = 0;
    }

    std::size_t symbolIndex = 0;

    BOOST_DESCRIBE_CLASS(TestKeypad, (BombComponent), (buttons), (), ())
};

ENGINE_REGISTER(TestKeypad);

}  // namespace game
