#include "rules/sets/KeypadRuleSet.h"

#include <limits>

#include "engine/log/Logger.h"
#include "rules/RuleLanguage.h"
#include "rules/sets/SymbolPool.h"

namespace game {
namespace {

const engine::Logger keypadRuleSetLog("Rules.KeypadRuleSet");

}  // namespace

int KeypadRuleSet::GetPListIndex() const {
    return engine::Random::Logic().Index(PrecedenceLists.size());
}

std::vector<std::string> KeypadRuleSet::GetSymbols(int column, int count) const {
    std::vector<std::string> left = PrecedenceLists.at(column);
    std::vector<std::string> symbols;
    for (int i = 0; i < count; ++i) symbols.push_back(TakeAt(left, engine::Random::Logic().Index(left.size())));
    return symbols;
}

bool KeypadRuleSet::ButtonPushed(int column, int pushed, std::span<const KeypadButtonFacts> buttons) const {
    const int position = PositionOf(column, buttons[pushed]);
    keypadRuleSetLog.Debug("Keypad button {0} symbol {1} pressed Precedence list: {2}", pushed, buttons[pushed].Symbol,
                           fmt::join(PrecedenceLists[column], ", "));
    for (const KeypadButtonFacts& button : buttons) {
        if (button.IsStayingDown || PositionOf(column, button) >= position) continue;
        keypadRuleSetLog.Debug("Keypad button {0} pressed before {1}", buttons[pushed].Symbol, button.Symbol);
        return false;
    }
    return true;
}

int KeypadRuleSet::GetNextSolutionIndex(int column, std::span<const KeypadButtonFacts> buttons) const {
    const auto earliest = std::ranges::min_element(buttons, {}, [&](const KeypadButtonFacts& button) {
        return button.IsStayingDown ? std::numeric_limits<int>::max() : PositionOf(column, button);
    });
    return static_cast<int>(earliest - buttons.begin());
}

int KeypadRuleSet::GetNextStrikeIndex(int column, std::span<const KeypadButtonFacts> buttons) const {
    const auto latest = std::ranges::max_element(buttons, {}, [&](const KeypadButtonFacts& button) {
        return button.IsStayingDown ? 0 : PositionOf(column, button);
    });
    return static_cast<int>(latest - buttons.begin());
}

std::string KeypadRuleSet::ToString() const {
    std::string text;
    for (const auto& column : PrecedenceLists) text += fmt::format("{0}\n", fmt::join(column, ","));
    return text;
}

int KeypadRuleSet::PositionOf(int column, const KeypadButtonFacts& button) const {
    const std::vector<std::string>& symbols = PrecedenceLists.at(column);
    return static_cast<int>(std::ranges::find(symbols, button.Symbol) - symbols.begin());
}

KeypadRuleSet KeypadRuleSetGenerator::CreateRules(bool) {
    static_assert(MAX_SYMBOLS + (MAX_LISTS - 1) * (MAX_SYMBOLS - OVERLAP) <= SymbolPool::Symbols.size(),
                  "Insufficient symbols for keypad rule generation");
    std::vector<std::string> pool(SymbolPool::Symbols.begin(), SymbolPool::Symbols.end());
    std::vector<std::string> used;

    KeypadRuleSet ruleSet;
    for (int i = 0; i < MAX_LISTS; ++i) {
        const auto& column = ruleSet.PrecedenceLists.emplace_back(DrawColumn(pool, used));
        auto& fileNames = ruleSet.FileNames.emplace_back();
        for (const std::string& symbol : column) {
            fileNames.push_back(RuleLanguage::Text(SymbolPool::GetTermForSymbol(symbol)) + ".png");
        }
    }
    return ruleSet;
}

std::vector<std::string> KeypadRuleSetGenerator::DrawColumn(std::vector<std::string>& pool,
                                                            std::vector<std::string>& used) {
    std::vector<std::string> column;
    while (column.size() < OVERLAP && !used.empty()) column.push_back(TakeRandom(used));
    while (column.size() < MAX_SYMBOLS) {
        column.push_back(TakeRandom(pool));
        used.push_back(column.back());
    }
    // Not `Shuffle`, whose draws differ.
    for (std::string& symbol : column) symbol.swap(column.at(rand.Next(MAX_SYMBOLS)));
    return column;
}

}  // namespace game
