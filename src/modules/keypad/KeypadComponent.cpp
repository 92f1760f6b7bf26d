#include "modules/keypad/KeypadComponent.h"

#include "core/BombEvents.h"
#include "engine/Engine.h"
#include "engine/scene/PrototypeCheck.h"
#include "modules/keypad/KeypadGlyph.h"
#include "rules/RuleManager.h"

namespace game {

ENGINE_REGISTER(KeypadComponent);

const bool CHECKS_KEYPAD = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (const auto* keypad = object.GetComponent<KeypadComponent>())
        for (const KeypadButton* button : keypad->buttons)
            engine::RequireReference(!button || button->SymbolImage, "KeypadButton", "SymbolImage");
});

void KeypadComponent::OnCreated() {
    BombComponent::OnCreated();
    const auto rules = RuleManager::Instance().KeypadRuleSet();
    column = rules->GetPListIndex();
    const std::vector<std::string> symbols = rules->GetSymbols(column, std::ssize(buttons));
    for (int i = 0; i < std::ssize(buttons); ++i) {
        KeypadButton& button = *buttons[i];
        button.SetValue(symbols[i]);
        button.SymbolImage->NeedComponent<KeypadGlyph>().Show(symbols[i], SymbolColor);
    }
    KeypadButton::JoinAll(buttons, *this);
    logger.Info("Symbols selected: \"{0}\"", fmt::format("{}", fmt::join(symbols, "\", \"")));
}

std::vector<KeypadButtonFacts> KeypadComponent::ButtonFacts() const {
    std::vector<KeypadButtonFacts> facts;
    for (const KeypadButton* button : buttons) facts.push_back({button->GetValue(), button->IsStayingDown});
    return facts;
}

bool KeypadComponent::ButtonDown(int index) {
    KeypadButton& button = *buttons.at(index);
    if (button.IsStayingDown) return false;
    BombComponentEvents::OnKeypadButtonPushed(*this, button);

    const std::vector<KeypadButtonFacts> facts = ButtonFacts();
    if (!RuleManager::Instance().KeypadRuleSet()->ButtonPushed(column, index, facts)) {
        HandleStrike(InteractionTypeEnum::PushButton);
        return false;
    }
    const bool isLast = std::ranges::count(facts, false, &KeypadButtonFacts::IsStayingDown) == 1;
    if (isLast) HandlePass();
    return true;
}

std::string KeypadComponent::DescribePuzzle() const {
    std::vector<std::string> symbols, order;
    for (const KeypadButton* button : buttons) symbols.push_back(button->GetValue());
    const auto rules = RuleManager::Instance().KeypadRuleSet();
    for (const std::string& symbol : rules->PrecedenceLists.at(column))
        if (const auto found = std::ranges::find(symbols, symbol); found != symbols.end())
            order.push_back(std::to_string(found - symbols.begin() + 1));
    return fmt::format("keys: {}\npress: {}", fmt::join(symbols, " "), fmt::join(order, " "));
}

}  // namespace game
